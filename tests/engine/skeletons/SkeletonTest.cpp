/*
 * Checks the skeleton from rig file to pixels with a small signal: a post, an arm that turns at
 * its top, and a tip bone at the arm's end. Most tests play an animation, move time on with Update
 * or StepSeconds and compare the tip's position, since it sums up the pose of the whole chain.
 * Others read the shown attachment, the bounds or the drawn picture. The last two go through the
 * game's own rigs and drawings instead.
 */
#include "engine/skeletons/Skeleton.h"

#include "engine/base/Time.h"
#include "engine/resources/Content.h"
#include "engine/skeletons/SkeletonRenderer.h"
#include "support/DrawingTest.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

class SkeletonTest : public DrawingTest {
protected:
    SkeletonTest() : DrawingTest(400, 400) {
        // The drawing counts y downwards, and 100 of its pixels make one world unit: the tip's
        // pivot [100, -100] is (1, 1) in the scene. Arm and post overlap between y -80 and -100,
        // where the drawing order can be seen.
        WriteContent("resources/signal.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="-200 -300 400 400">
            <style>.paint{fill:#f00}</style>
            <g id="post"><path fill="#0f0" d="M-10 0H10V-100H-10Z"/></g>
            <g id="arm"><path class="paint" d="M0 -80H100V-120H0Z"/></g>
            <g id="flag" display="none"><path fill="#fff" d="M0 -80H50V-120H0Z"/></g></svg>)");
        // The slot "arm" lists "lamp", which the drawing does not have, so that tests can ask for
        // an attachment that cannot be shown.
        WriteContent("resources/Signal.rig.json", R"({
            "drawing": "signal",
            "bones": {"post": {}, "arm": {"parent": "post", "pivot": [0, -100]}, "tip": {"parent": "arm", "pivot": [100, -100]}},
            "slots": {"arm": {"bone": "arm", "attachments": ["arm", "flag", "lamp"]}, "post": "post"},
            "skins": {"blue": {"fills": {"paint": "#00f"}}},
            "animations": {
                "drop":  {"duration": 1, "tracks": {"arm.rotation": [[0, 0], [1, 90, "Linear"]]}},
                "slow":  {"from": "drop", "duration": 2, "tracks": {"post.x": 50}},
                "swing": {"duration": 1, "tracks": {"arm.y": [10, -10], "tip.y": {"like": "arm", "late": 0.5}}},
                "blink": {"duration": 1, "tracks": {"arm": [[0.2, ""], [0.4, "lamp"], [0.6, "arm"], [0.8, null]]}}}})");
        LoadScene(R"([{"name": "Signal", "Skeleton": {"rig": "Signal"}, "SkeletonRenderer": {}}])");
        signal = &At<Skeleton>("Signal");
        // The name is copied as a string, so that the list stays valid when a test frees the rig.
        signal->started.Subscribe(signal,
                                  [this](const Skeleton::Entry& entry) { starts.push_back(entry.animation->name); });
    }

    float TipDistanceFrom(Vec2 place) const { return (signal->BonePosition("tip").XY() - place).Length(); }

    Skeleton* signal;
    std::vector<std::string> starts;
};

TEST_F(SkeletonTest, BonesTurnAboutTheirPivotsAndTheLastPoseHolds) {
    At("Signal").SetScale({-2, 2});
    EXPECT_NEAR(TipDistanceFrom({-2, 2}), 0, 1e-4);
    ASSERT_TRUE(signal->Play("drop", false));
    StepSeconds(3);
    EXPECT_FALSE(signal->Play("Drop"));
    EXPECT_EQ(signal->CurrentName(), "drop");
    // A quarter turn clockwise about (0, 1) takes the tip from (1, 1) to (0, 0), which the scale
    // of the object leaves where it is.
    EXPECT_NEAR(TipDistanceFrom({0, 0}), 0, 1e-4);

    signal->Clear();
    EXPECT_NEAR(TipDistanceFrom({0, 0}), 0, 1e-4);
    signal->SetToSetupPose();
    EXPECT_NEAR(TipDistanceFrom({-2, 2}), 0, 1e-4);
}

TEST_F(SkeletonTest, ARestPoseLiesUnderTheInheritedAnimations) {
    WriteContent("resources/Raised.rig.json",
                 R"({"from": "Signal", "bones": {"arm": {"rest": {"rotation": -90, "y": -50, "width": 2}}}})");
    signal->SetRig(Resources::Load<Rig>("Raised"));
    // The pivot rises from 1 to 1.5, and the arm, doubled to a length of 2, points up: 1.5 + 2 =
    // 3.5. The 90 degrees of "drop" are then added to the rest's -90, so the arm ends level at (2,
    // 1.5).
    EXPECT_NEAR(TipDistanceFrom({0, 3.5f}), 0, 1e-4);
    signal->Play("drop", false);
    StepSeconds(2);
    EXPECT_NEAR(TipDistanceFrom({2, 1.5f}), 0, 1e-4);
}

TEST_F(SkeletonTest, ABlendCarriesEachPoseIntoTheNextAnimation) {
    WriteContent("resources/Soft.rig.json", R"({"from": "Signal", "blend": 0.2})");
    signal->SetRig(Resources::Load<Rig>("Soft"));
    signal->Play("drop", false);
    EXPECT_NEAR(TipDistanceFrom({1, 1}), 0, 1e-4) << "nothing came before";
    StepSeconds(1);
    signal->Play("slow", false);
    EXPECT_NEAR(TipDistanceFrom({0, 0}), 0, 1e-4);
    signal->speed = 0;
    StepSeconds(1);
    EXPECT_NEAR(TipDistanceFrom({0, 0}), 0, 1e-4) << "and stands still with it";
    signal->speed = 1;
    StepSeconds(2);
    // The blend is long over, and "slow" has reached its own end: the arm hangs as in "drop", and
    // post.x has moved everything by 50 pixels, or 0.5.
    EXPECT_NEAR(TipDistanceFrom({0.5f, 0}), 0, 1e-4);
}

TEST_F(SkeletonTest, QueuedEntriesFollowWithoutAGap) {
    int rounds = 0;
    signal->completed.Subscribe(signal, [&] { ++rounds; });
    signal->Play("swing", true, 2);
    signal->Update(.75f);
    signal->Queue("drop", false);
    signal->Queue("blink", true, 3);
    signal->speed = .5f;
    // At half speed these are 1.75 seconds. "swing" stands at 1.5 and, at speed 2, needs 0.25 to
    // end its second round; "drop" takes 1; the 0.5 left over give "blink", at speed 3, a time of
    // 1.5. Two rounds of "swing", one of "drop" and one of "blink" make the four.
    signal->Update(3.5f);
    EXPECT_THAT(starts, ElementsAre("swing", "drop", "blink"));
    EXPECT_NEAR(signal->Current()->time, 1.5, 1e-5);
    EXPECT_EQ(rounds, 4);
}

TEST_F(SkeletonTest, StandsStillWhenDisabledOrPausedUnlessOnRealTime) {
    signal->Play("swing");
    signal->SetEnabled(false);
    Step(10);
    signal->SetEnabled(true);
    Time::SetScale(0);
    Step(10);
    signal->realTime = true;
    StepSeconds(.5);
    // Only the last half second counts: the first ten steps found the skeleton disabled, the next
    // ten a time scale of 0.
    EXPECT_NEAR(signal->Current()->time, .5, 1e-5);
}

TEST_F(SkeletonTest, ASubscriberMayExchangeTheRig) {
    // The rig may be freed here while Update is still running through its animations, with "swing"
    // waiting in the queue. Update must not touch the old rig afterwards, nor start "swing".
    signal->completed.Subscribe(signal, [&] {
        signal->SetRig(nullptr);
        Resources::ReleaseUnused();
    });
    signal->Play("drop");
    signal->Queue("swing");
    signal->Update(5);
    EXPECT_EQ(signal->Current(), nullptr);

    signal->SetRig(Resources::Load<Rig>("Signal"));
    signal->Play("blink");
    EXPECT_THAT(starts, ElementsAre("drop", "blink"));
}

TEST_F(SkeletonTest, AttachmentKeysGoBeforeWhatCodeHasSet) {
    EXPECT_FALSE(signal->SetAttachment("leg", "flag"));
    EXPECT_FALSE(signal->SetAttachment("arm", "lamp")) << "the drawing lacks it";
    ASSERT_TRUE(signal->SetAttachment("arm", "flag"));
    signal->Play("blink");
    signal->Update(.1f);
    // Looked at from 0.1 on in steps of 0.2, thus midway between the keys. The flag set by code
    // shows before the first key, at the key for the missing lamp, and after the null key, which
    // gives the slot back.
    for (const std::string_view shown : {"flag", "", "flag", "arm", "flag"}) {
        EXPECT_EQ(signal->ShownIn("arm"), shown) << signal->Current()->time;
        signal->Update(.2f);
    }
    signal->Reinitialize();
    EXPECT_EQ(signal->ShownIn("arm"), "arm");
}

TEST_F(SkeletonTest, TracksAnimationsAndRigsBuildOnOthers) {
    signal->Play("swing");
    // The tip follows the arm's track half a round late, so its y is the opposite of the arm's at
    // each moment and the two cancel out.
    for (int frame = 0; frame < 90; ++frame) {
        ASSERT_NEAR(TipDistanceFrom({1, 1}), 0, 1e-4) << "the tip undoes what the arm does, frame " << frame;
        Step();
    }
    // The loop stops half a round in, at the key -10. As y points down in the drawing, the arm
    // stands 0.1 above its pivot at 1.
    EXPECT_NEAR(signal->BonePosition("arm").y, 1.1, 1e-4);

    WriteContent("resources/Long.rig.json", R"({"from": "Signal", "bones": {"tip": {"pivot": [200, -100]}}})");
    signal->SetRig(Resources::Load<Rig>("Long"));
    signal->Play("slow");
    signal->Update(1);
    // Stretched from 1 second to 2, the inherited turn is at 45 degrees after one. An arm of
    // length 2 then reaches the square root of 2 sideways and as far down, from a post moved by
    // 0.5.
    EXPECT_NEAR(TipDistanceFrom({.5f + std::sqrt(2.f), 1 - std::sqrt(2.f)}), 0, 1e-4);
}

TEST_F(SkeletonTest, BoundsFollowThePoseAndTheRigKeepsItsSize) {
    signal->Play("drop", false);
    signal->Update(1);
    // The hanging arm is 40 pixels wide, or 0.4 units. The rig's own bounds stay in pixels and in
    // the setup pose, from the post's -10 to the arm's 100.
    EXPECT_NEAR(At<SkeletonRenderer>("Signal").Bounds().Width(), .4, .1);
    EXPECT_NEAR(signal->GetRig()->bounds.Width(), 110, 10);
}

TEST_F(SkeletonTest, IsDrawnInTheOrderOfItsDrawingInItsSkinAndDarkened) {
    LoadScene(R"([{"name": "Camera", "Camera": {"halfHeight": 2}}])", "view");
    const auto whereArmCoversPost = [&] {
        Shoot();
        // A halfHeight of 2 on 400 pixels gives 100 pixels a unit, with rows counted from below.
        // This is the point (0.05, 0.9), inside both arm and post.
        return PixelAt(205, 290);
    };
    signal->SetEnabled(false);
    EXPECT_THAT(whereArmCoversPost(), IsColor(0xff0000));
    signal->SetSkin("blue");
    EXPECT_THAT(whereArmCoversPost(), IsColor(0x0000ff));
    // An unknown skin brings back the drawing's own red; had blue stayed, the darkened pixel would
    // be 0x000080.
    signal->SetSkin("unknown");
    At<SkeletonRenderer>("Signal").darkness = .5f;
    EXPECT_THAT(whereArmCoversPost(), IsColor(0x800000));
}

TEST_F(SkeletonTest, AsAWidgetItCountsInPixelsAndFadesWithItsGroup) {
    // The signal pointer of the fixture must not be used from here on.
    At("Signal").Destroy();
    LoadScene(R"([{"name": "Camera", "Camera": {}},
        {"name": "Canvas", "Canvas": {"referenceSize": [400, 400]}, "FadeGroup": {"alpha": 0.5}, "children": [
            {"name": "Figure", "Skeleton": {"rig": "Signal", "animation": "slow"}, "SkeletonGraphic": {}}]}])",
              "view");
    Step();
    Shoot();
    // One unit is one pixel here, and post.x moves the figure 50 to the right. The arm covers 50
    // to 150 from the middle, so 140 is red at half alpha, while the post has left the middle
    // column black.
    EXPECT_THAT(PixelAt(340, 300), IsColor(0x800000));
    EXPECT_THAT(PixelAt(200, 250), IsColor(0x000000));
    EXPECT_NEAR(At("Figure").ToLocal(At<Skeleton>("Figure").BonePosition("tip")).x, 150, .1);
}

TEST_F(SkeletonTest, MistakesAreToldWithFileAndLine) {
    const std::pair<const char*, const char*> cases[] = {
        {R"("bones": {"hat": {"parent": "tpi"}})", "did you mean \"tip\""},
        {R"("bones": {"post": {"parent": "tip"}})", "before its child"},
        {R"("slots": {"hat": "head"})", "no bone \"head\""},
        {R"("drawing": "other")", "no slot holds the group \"hat\""},
        {R"("animations": {"a": {}})", "duration"},
        {R"("animations": {"a": {"from": "b"}})", "no earlier animation"},
        {R"("animations": {"a": {"duration": 1, "tracks": {"arm.rotaton": 1}}})", "did you mean \"rotation\""},
        {R"("animations": {"a": {"duration": 1, "tracks": {"arm.x": [[2, 0]]}}})", "within the duration"},
        {R"("animations": {"a": {"duration": 1, "tracks": {"arm.x": {"like": "tip"}}}})", "no earlier track"},
        {R"("animations": {"a": {"duration": 1, "tracks": {"arm": "hat"}}})", "no attachment"},
    };
    WriteContent("resources/other.svg", R"(<svg viewBox="0 0 9 9"><g id="hat"><path d="M0 0H5V5Z"/></g></svg>)");
    int files = 0;
    for (const auto& [mistake, message] : cases) {
        // A file for each case, so that no rig loaded before can stand in for it. The mistake goes
        // on the second line, and whatever is inherited must still work, so the tip stays at (1,
        // 1).
        const std::string name = Concat("Faulty", ++files);
        WriteContent(Concat("resources/", name, ".rig.json"), Concat("{\"from\": \"Signal\",\n", mistake, "}"));
        signal->SetRig(Resources::Load<Rig>(name));
        EXPECT_THAT(TakeErrors(), ElementsAre(AllOf(HasSubstr(".rig.json:2: "), HasSubstr(message)))) << mistake;
        EXPECT_NEAR(TipDistanceFrom({1, 1}), 0, 1e-4) << mistake;
    }
}

TEST_F(SkeletonTest, TheGamesFiguresLoadAndKeepAFootOnTheGround) {
    const auto rigs = Resources::LoadAll<Rig>("Rigs");
    ASSERT_FALSE(rigs.empty());
    for (const Asset<Rig>& rig : rigs) {
        signal->SetRig(rig);
        // The shadow could be the lowest shape and hide a lifted foot from the bounds. The result
        // is ignored, since a rig need not have that slot.
        signal->SetAttachment("shadow", "");
        const float floor = signal->PixelBounds().min.y;
        const bool sits = rig->name.ends_with("Sit") || rig->name.ends_with("Boat");
        // Play comes last, so that it is tried only on rigs that have a drawing and do not sit;
        // those without a "walk" are passed over too.
        if (!rig->drawing || sits || !signal->Play("walk")) continue;
        for (int frame = 0; frame < 48; ++frame) {
            signal->Update(1.f / 60);
            // The upright bounds of a turned shoe reach a little below its sole.
            EXPECT_NEAR(signal->PixelBounds().min.y, floor - 3, 5) << rig->name << ", frame " << frame;
        }
    }
}

TEST_F(SkeletonTest, NoShapeOfAPersonCarriesAColourOfItsPalette) {
    for (const std::string& file : Content::List("resources/Art/People")) {
        const std::string text = ToUpper(*Content::Read(file));
        const size_t shapes = text.find("</STYLE>");
        if (shapes == text.npos) continue;
        // Takes each # of the style block with the six characters after it and looks for the same
        // text among the shapes. A fill written there directly would not change with a skin, which
        // recolours by class. Upper case makes the comparison blind to case.
        for (size_t at = text.find('#'); at < shapes; at = text.find('#', at + 1))
            EXPECT_EQ(text.find(text.substr(at, 7), shapes), text.npos) << file << ": " << text.substr(at, 7);
    }
}
