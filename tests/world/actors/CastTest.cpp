/*
 * Checks the real actor templates of the game instead of made-up figures, so it fails when an
 * asset lacks something that the code or a level relies on. The constructor collects the actors
 * that have a rig for sitting, and each test walks through all of them. The tests look for the
 * animations in each facing, for the parts that hold props in each skin, and for feet that do not
 * slide while walking or running.
 */
#include "engine/base/Strings.h"
#include "engine/graphics/CutOut.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Template.h"
#include "engine/skeletons/Skeleton.h"
#include "support/EngineTest.h"
#include "world/actors/Actor.h"
#include "world/paths/Movement.h"

// The game's own people: all actors who can sit down.
class CastTest : public EngineTest {
protected:
    CastTest() {
        for (const std::string& path : Resources::List<Template>("Actors")) {
            const auto person = Resources::Load<Template>(path);
            if (person->Root()->Get<Actor>()->skeletons.contains(SkeletonType::Sit)) cast.push_back(person);
        }
        // Without this an empty cast would let every loop below pass without checking anything.
        EXPECT_FALSE(cast.empty());
    }

    std::vector<Asset<Template>> cast;
};

TEST_F(CastTest, EverybodyDoesWhatALevelAsksForInEveryFacing) {
    using enum SkeletonType;
    // The moods at the end are asked for by their full names, so a rig that only has "order" fails
    // here.
    const auto asked = SplitWords(
        "ambient walk run idle work no clean cash thinkabout order eat drink read row sleep run_tray "
        "order_happy order_annoyed order_angry");
    for (const auto& person : cast) {
        auto& skeletons = person->Root()->Get<Actor>()->skeletons;
        for (const SkeletonType facing : {Default, S, E, N, Sit, Boat}) {
            const Asset<Rig> rig = skeletons[facing];
            // A missing rig ends the test because the next line reads from it. A missing animation
            // is only noted, so one run lists all the names that a rig lacks.
            ASSERT_TRUE(rig) << person->Root()->name << " lacks a facing";
            for (const std::string& name : asked) EXPECT_TRUE(rig->FindAnimation(name)) << rig->name << ": " << name;
        }
    }
}

TEST_F(CastTest, EveryLookHoldsWhatPeopleHold) {
    const auto props = Resources::Load<CutOut>("Art/People/props")->Groups();
    for (const auto& person : cast) {
        for (const auto& [facing, rig] : person->Root()->Get<Actor>()->skeletons) {
            for (int look = 0; look < std::ssize(rig->skins); ++look) {
                // The parts lie in the same order as the slots and their attachments, so the same
                // pair of indices finds a part and its name.
                const auto& parts = rig->Prepare(look).parts;
                for (size_t slot = 0; slot < rig->slots.size(); ++slot)
                    for (size_t one = 0; one < parts[slot].size(); ++one)
                        EXPECT_TRUE(parts[slot][one] || !std::ranges::count(props, rig->slots[slot].attachments[one]))
                            << rig->name << ", " << rig->skins[look].name << ": " << rig->slots[slot].attachments[one];
            }
        }
    }
}

TEST_F(CastTest, APlantedFootStaysWhereItIs) {
    struct Gait {
        const char* animation;
        float flatFrom, flatUntil;  // seconds in which the near sole lies on the floor
    };
    constexpr Gait GAITS[] = {{"walk", .1f, .27f}, {"run", .07f, .21f}};
    constexpr float TICK = .01f, PIXEL = .01f;

    for (const auto& person : cast) {
        Object* walker = person->Root()->Copy(nullptr);
        Skeleton* skeleton = walker->Get<Skeleton>();
        skeleton->SetRig(walker->Get<Actor>()->skeletons.at(SkeletonType::E));
        // The distance covered in one second of the animation, used here as a speed to the right,
        // which is where the rig for E walks.
        const Vec2 pace{walker->Get<Movement>()->animationToMovementRatio, 0};
        for (const auto& [animation, flatFrom, flatUntil] : GAITS) {
            // Clears the pose left by the gait before, so that the foot is measured in this
            // animation alone.
            skeleton->SetToSetupPose();
            skeleton->Play(animation);
            skeleton->Update(flatFrom);
            const Vec2 planted = skeleton->BonePosition("foot_near").XY();
            for (float passed = TICK; flatFrom + passed < flatUntil; passed += TICK) {
                skeleton->Update(TICK);
                // The skeleton plays on the spot, so a planted foot slides backwards in it. Adding
                // the way the body would have gone must cancel that: at a ratio of 1.6 the foot is
                // .16 further back after .1 seconds. Up to .015 of drift is allowed.
                const Vec2 foot = skeleton->BonePosition("foot_near").XY() + pace * passed;
                ASSERT_LT((foot - planted).Length(), 1.5f * PIXEL) << walker->name << ": " << animation;
            }
        }
    }
}
