/*
 * A progress point is shown, worked at and interrupted, and its progress, bar, stages and helpers
 * are compared with the expected values. Progress is kept between visits, so the checks within a
 * test build on one another and their order matters. Work runs at about a tenth of the whole per
 * second, on which the expected fractions rest.
 */
#include "data/profile/PlayerProfile.h"
#include "data/records/BoosterData.h"
#include "engine/app/Frame.h"
#include "engine/widgets/controls/Slider.h"
#include "level/BoosterManager.h"
#include "level/props/Stageable.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "support/KitchenTest.h"
#include "world/actors/Actor.h"
#include "world/stations/ProgressPoint.h"

using testing::ElementsAre;

using ProgressPointTest = KitchenTest;

TEST_F(ProgressPointTest, KeepsItsProgressThroughInterruptionsAndGrowsInStages) {
    Add("Pole", "ProgressPoint", R"("ProgressPoint": {"interruptProgressValues": [0.3, 0.6]},
        "Stageable": {"actionType": "NextStage", "stages": [{}, {}, {}, {}]})");
    Open();
    ProgressPoint& pole = Part<ProgressPoint>("Pole");
    int completions = 0;
    M::EM()->ProgressPointComplete.Subscribe(&listener, [&] { ++completions; });
    // The object starts inactive, so Show has to come before any visit.
    ASSERT_FALSE(pole.object->IsActiveSelf());
    pole.Show(true);
    StepSeconds(1.2);
    EXPECT_TRUE(At<BubbleSpeaker>("Pole").bubble);

    std::vector<int> percents, stages;
    // The first two visits stop at the interrupt values 0.3 and 0.6, the third reaches the end,
    // and the fourth must change nothing: stage 3 is the last of four and completion is reported
    // once.
    for (int visit = 0; visit < 4; ++visit) {
        Work({"Pole"});
        // The cast cuts off fractions, so a bar just short of 0.6 would read 59.
        percents.push_back(static_cast<int>(pole.progressBar->GetValue() * 100));
        stages.push_back(At<Stageable>("Pole").CurrentStageIndex());
    }
    EXPECT_THAT(percents, ElementsAre(30, 60, 100, 100));
    EXPECT_THAT(stages, ElementsAre(1, 2, 3, 3));
    EXPECT_EQ(completions, 1);
    EXPECT_FALSE(pole.progressBar->object->IsActiveSelf());
}

TEST_F(ProgressPointTest, AnotherJobEndsTheWorkAndThatOfItsHelpers) {
    // The level brings in Odo but no actor called Nobody, so the list also holds a helper who is
    // not there.
    Add("Pole", "ProgressPoint", R"("ProgressPoint": {"interruptProgressValues": [0.5], "interruptTarget": "Bun",
        "mainOperativeHelpers": [{"actorName": "Nobody"}, {"actorName": "Odo", "postInteractionAnimation": "read"}]})");
    Open("INIT_PC | Odo");
    ProgressPoint& pole = Part<ProgressPoint>("Pole");
    const Actor& odo = *OperativeTarget::GetHelpingActor("Odo");
    M::LM()->GetOperativeByRole(OperativeRole::Helper1)->Halt();  // no fidgeting
    pole.Show(true);

    Tap("Pole");
    Await("the work", [&] { return pole.IsWorking(); });
    StepSeconds(2);
    EXPECT_EQ(odo.GetCurrentAnimationName(), "work");
    Work({"Tea"});
    // Two seconds of work gave 0.2, and leaving for Tea must not lose it.
    EXPECT_NEAR(pole.progress, .2f, .01f);
    EXPECT_EQ(odo.GetCurrentAnimationName(), "read");

    Work({"Pole"});
    EXPECT_NEAR(pole.progress, .5f, .01f);
    // Tea comes from the job that interrupted, and Bun from interruptTarget once 0.5 was reached.
    EXPECT_EQ(Tray(), "Tea Bun");
}

TEST_F(ProgressPointTest, ABoosterHelpsAlikeAtEveryFrameRate) {
    Add("Pole", "ProgressPoint");
    BoosterData tailwind;
    tailwind.id = "tailwind";
    tailwind.parameterValuePairs = {{Parameter::progressSpeed, .005f}};
    for (const int framesASecond : {30, 144}) {
        Open();
        ProgressPoint& pole = Part<ProgressPoint>("Pole");
        pole.Show(true);
        Tap("Pole");
        Await("the work", [&] { return pole.IsWorking(); });
        M::PP()->AddBooster(tailwind.id, 1);
        M::BoosterManager()->currentBooster = &tailwind;
        M::BoosterManager()->ActivateCurrentBooster();
        // Exactly one second passes at either rate.
        for (int frame = 0; frame < framesASecond; ++frame) Frame::Run(1. / framesASecond);
        // One second of work gives 0.1 and the booster 60 times 0.005, together 0.4. Added once
        // per frame, it would give 0.25 at 30 frames and 0.82 at 144.
        EXPECT_NEAR(pole.progress, .1 + 60 * .005, .01) << framesASecond;
        M::BoosterManager()->RemoveBoosterFromGame(false);
        // The manager holds a bare pointer to the local tailwind, which must be cleared before the
        // test returns.
        M::BoosterManager()->currentBooster = nullptr;
    }
}
