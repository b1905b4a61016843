/*
 * Checks how an actor turns animation strings into a rig, a mirroring and a running animation, and
 * how attachments, sequences and seats change the result. Most tests use one actor, Tam, made from
 * the Figure template, and read back what it plays through Showing or the current skeleton entry.
 * The last test needs no actor and covers the sequencer that fires animator triggers one after
 * another.
 */
#include "world/actors/FigureTest.h"

#include "core/EventManager.h"
#include "core/debug/DebugManager.h"
#include "engine/graphics/SpriteRenderer.h"
#include "world/actors/ActorStateManager.h"
#include "world/places/Chair.h"

namespace {

class ActorTest : public FigureTest {
protected:
    // The scene brings an EventManager because the tests listen to its events, and Init runs only
    // when the scene is loaded.
    ActorTest() {
        LoadScene(R"([{"EventManager": {}}, {"name": "Tam", "from": "Figure"}])");
        tam = &At<Actor>("Tam");
        tam->Init("", "Tam");
    }
    // The warning log is static, so it is emptied here or the count of warnings in another test
    // would be wrong.
    ~ActorTest() override { DebugManager::Clean(); }

    SkeletonEntry& Playing() { return *tam->skeletonAnimation->Current(); }

    Ref<Actor> tam;
};

TEST_F(ActorTest, PlaysWhatAStringSays) {
    std::vector<std::string> missed;
    M::EM()->AnimationMissing.Subscribe(tam.Get(), [&](Actor*, std::string name) { missed.push_back(name); });
    // The steps build on each other. "walk" names no skeleton and keeps the mirrored Side of the
    // step before, "wave_happy" falls back to "wave", and "dance_happy" has nothing to fall back
    // to, so the picture stays and the name is reported. The figure has no rig for sit and shows
    // its default, Front.
    const std::pair<const char*, const char*> STEPS[] = {
        {"wave(skl=W)", "Side mirrored: wave"},
        {"walk", "Side mirrored: walk"},
        {"walk(skl=n, flp)", "Back mirrored: walk"},
        {"wave_happy(skl=e)", "Side: wave"},
        {"dance_happy", "Side: wave"},
        {"walk(skl=sit)", "Front: walk"},
    };
    EXPECT_EQ(Showing(*tam), "Front: ambient");
    for (const auto& [text, shown] : STEPS) {
        tam->PlayAnimation(text);
        EXPECT_EQ(Showing(*tam), shown) << text;
    }
    EXPECT_THAT(missed, testing::ElementsAre("dance_happy"));
}

TEST_F(ActorTest, ARunningAnimationRestartsOnlyByForceOrOnAnotherSkeleton) {
    StepSeconds(.5);
    // There is no such animation, so it falls back to "ambient", which is already running and must
    // go on without a jump to 0.
    tam->PlayAnimation("ambient_annoyed");
    EXPECT_GT(Playing().time, 0);
    tam->PlayAnimation("ambient", true, 1, true);
    EXPECT_EQ(Playing().time, 0);
    StepSeconds(.5);
    // The same name without force, but N uses the rig Back, so it has to start from 0.
    tam->PlayAnimation({SkeletonType::N}, "ambient");
    EXPECT_EQ(Playing().time, 0);
}

TEST_F(ActorTest, WearsAttachmentsAndPrefersTheVariantOfTheLast) {
    tam->ToggleAnimationAttachment("tray");
    tam->ToggleAnimationAttachment("hat");
    tam->PlayAnimation("wave");
    // The rig has both wave_hat and wave_tray, and with both things worn the tray decides,
    // although the hat was toggled after it.
    EXPECT_EQ(tam->GetCurrentAnimationName(), "wave_tray");
    EXPECT_EQ(tam->skeletonAnimation->ShownIn("hat_outline"), "hat_outline");

    tam->ToggleAnimationAttachment("hat");
    tam->PlayAnimation("walk");
    EXPECT_EQ(tam->skeletonAnimation->ShownIn("hat"), "");
    // Here slt picks the slot and atc what to show in it, without toggling anything. The slot has
    // no "crown", so the next string must leave exactly one warning.
    tam->PlayAnimation("run(slt=hat, atc=hat)");
    EXPECT_EQ(tam->skeletonAnimation->ShownIn("hat"), "hat");
    tam->PlayAnimation("walk(slt=hat, atc=crown)");
    EXPECT_THAT(DebugManager::warningLog, testing::SizeIs(1));

    // Stored under the name "Tam" and not on the actor, so a copy that is initialised with this
    // name wears the hat from its first animation on.
    M::ActorStateManager()->AddActorsAttachment("Tam", "hat");
    Actor& again = *CopyOf(*tam);
    again.Init("wave", "Tam");
    EXPECT_EQ(again.GetCurrentAnimationName(), "wave_hat");
}

TEST_F(ActorTest, PlaysASequenceAndLoopsOnlyItsEnd) {
    // The rig has no "dance", so "ambient" fills its place: .5 + 2 + 1 = 3.5 seconds.
    EXPECT_EQ(tam->PlaySequence({"wave(skl=e)", "dance(skl=e)", "walk(skl=e)"}, true), 3.5f);
    for (const char* shown : {"Side: wave", "Side: ambient", "Side: walk"}) {
        ASSERT_TRUE(StepUntil([&] { return Showing(*tam) == shown; }));
        EXPECT_EQ(Playing().loop, tam->GetCurrentAnimationName() == "walk");
    }
    // With dlp the last entry does not loop, even though the call asks for it.
    tam->PlaySequence({"wave(dlp)"}, true);
    EXPECT_FALSE(Playing().loop);
}

TEST_F(ActorTest, ShowsItsSitLegsOnlyWhileSeatedAndAtTheDepthOfTheSeat) {
    LoadScene(R"([{"name": "Stool", "position": [3, 1, 7], "Chair": {}}])");
    tam->sitLegs = Object::Create("Legs", tam->object)->Add<SpriteRenderer>();
    tam->SetSkeleton(SkeletonType::Sit, false);
    At<Chair>("Stool").Sit(*tam);
    EXPECT_TRUE(tam->sitLegs->IsEnabled());
    // The legs take the depth of the seat, 7, while the body sits at a smaller z, so the two
    // differ in depth although the legs are a child of the body.
    EXPECT_FLOAT_EQ(tam->sitLegs->object->Position().z, 7);
    EXPECT_LT(tam->object->Position().z, 7);
    tam->Idle();
    EXPECT_FALSE(tam->sitLegs->IsEnabled());
}

using AnimatorSequencerTest = EngineTest;

TEST_F(AnimatorSequencerTest, SetsOffOneAfterTheOther) {
    WriteContent("resources/Lamp.controller.json", R"({"triggers": ["Light"],
        "states": {"Dark": {"on": {"Light": "Lit"}}, "Lit": {"tracks": {"scale": [[0, 2]]}}}})");
    LoadScene(R"([{"name": "A", "Animator": {"controller": "Lamp"}}, {"name": "B", "Animator": {"controller": "Lamp"}},
        {"AnimatorSequencer": {"delay": 1, "animatorTriggers": [{"animator": "A", "trigger": "Light"},
                                                                {"animator": "B", "trigger": "Light"}]}}])");
    StepSeconds(.5);
    // Looks at .5, 1.5 and 2.5 seconds. The delay of 1 also comes before the first trigger, so A
    // lights up at 1 second and B at 2, each seen by its scale going from 1 to 2.
    for (const int lit : {0, 1, 2}) {
        EXPECT_EQ(At("A").Scale().x, lit >= 1 ? 2 : 1) << lit;
        EXPECT_EQ(At("B").Scale().x, lit >= 2 ? 2 : 1) << lit;
        StepSeconds(1);
    }
}

}  // namespace
