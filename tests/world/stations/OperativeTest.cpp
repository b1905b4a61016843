/*
 * Checks how operatives work through their jobs: what the tray promises ahead, what a job reserves
 * and gives back, and what may overtake, hold or cancel it. Mara does the work in most tests; Odo
 * is a helper who exists only where the level brings him in. Tap queues a job, Work also waits
 * until the jobs are done, and the tray then shows real items by name and promised ones in
 * brackets.
 */
#include "engine/graphics/SpriteRenderer.h"
#include "support/KitchenTest.h"
#include "world/actors/Actor.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/OperativeTarget.h"

class OperativeTest : public KitchenTest {
protected:
    static OperativeTarget& Station(std::string_view name) { return Part<OperativeTarget>(name); }
    // Dereferenced without a check, so the level must have brought Odo in before the first call.
    static Operative& Odo() { return *Ref<Operative>(M::LM()->GetOperativeByRole(OperativeRole::Helper1)); }

    static constexpr auto WITH_ODO = "INIT_PC | Odo";
};

TEST_F(OperativeTest, ShowsAheadWhatItsJobsWillBring) {
    for (const char* name : {"Milk", "Froth"}) AddItem(name, ItemType::Virtual);
    for (const char* name : {"Cocoa", "Toast"}) AddItem(name);
    AddMaker("Pan", ">Milk");
    AddMaker("Whisk", "Milk>Froth");
    AddMaker("Pot", "Froth>Cocoa");
    AddMaker("Grill", "Bun>Toast");
    Open();

    // The first three jobs share one dish, so each promise replaces the one before. The toast
    // stands beside the bun it will use up. The second tap on the grill adds nothing, because the
    // only bun is already spoken for.
    const std::pair<const char*, const char*> taps[] = {
        {"Pan", "(Milk)"},
        {"Whisk", "(Froth)"},
        {"Pot", "(Cocoa)"},
        {"Bun", "(Cocoa) (Bun)"},
        {"Grill", "(Cocoa) (Bun) (Toast)"},
        {"Grill", "(Cocoa) (Bun) (Toast)"},
    };
    for (const auto& [station, tray] : taps) {
        Tap(station);
        EXPECT_EQ(Tray(), tray) << station;
    }
    Await("the cocoa", [] { return Mara().InventoryCount() == 1; });
    EXPECT_EQ(Tray(), "Cocoa (Bun) (Toast)");
    // The place on the tray is taken when the cocoa sets off, not when it lands, so the count is
    // already 1 here.
    EXPECT_TRUE(Mara().GetItemData(0).isGhost) << "it is still flying";
    Work({});
    StepSeconds(2);
    // The second visit to the grill found no bun left and brought nothing.
    EXPECT_EQ(Tray(), "Cocoa Toast");
    EXPECT_FALSE(Mara().GetItemData(0).isGhost);
}

TEST_F(OperativeTest, WhatAJobReservedIsFreeAgainWhenNothingCameOfIt) {
    AddItem("Toast");
    AddStocker("Shelf", ">Toast", R"("initialCount": 5)");
    AddMaker("Pantry", "Bun>Shelf");
    AddMaker("Grill", "Bun>Toast");
    Open();
    Carry("Bun");

    Work({"Pantry"});
    EXPECT_TRUE(Refused("Pantry")) << "the shelf is full";
    // Toast can only be promised if the bun is free again: first after the refusal at the pantry,
    // then after Halt has dropped the first job at the grill.
    Tap("Grill");
    EXPECT_EQ(Tray(), "Bun (Toast)");
    Mara().Halt();
    Tap("Grill");
    EXPECT_EQ(Tray(), "Bun (Toast)");
}

TEST_F(OperativeTest, AFollowUpGoesBeforeOlderJobsAndALockHoldsThemAll) {
    AddItem("Jam");
    AddMaker("Jar", ">Jam", R"("OperativeTarget": {"postInteractionTarget": "Bun"})");
    Open();
    Work({"Jar", "Tea"});
    // The bun was never tapped. It follows from the jar and goes ahead of the tea, which was
    // already waiting.
    EXPECT_EQ(Tray(), "Jam Bun Tea");

    Carry("");
    Mara().targetLock = true;
    Tap("Tea");
    StepSeconds(5);
    EXPECT_EQ(Tray(), "(Tea)");
    // Gets past the lock that held the tea for five seconds. The test never resets targetLock
    // itself, yet the tea is expected to come after the bun.
    Mara().AddTarget(&Station("Bun"), true, true);
    Work({});
    EXPECT_EQ(Tray(), "Bun Tea");
}

// Whoever was at work when the last guest left would walk about in the outro, with a tray.
TEST_F(OperativeTest, NothingComesOfWorkThatIsUnderWayAtTheEnd) {
    AddItem("Jam");
    AddMaker("Jar", ">Jam", R"("OperativeTarget": {"customWorkTime": 4, "postInteractionTarget": "Bun"})");
    AddCooker("Oven", "", "Pie", R"("holdOperativeForCooking": true)");
    outro = "TEXT | | | | 60";
    Start("INIT_PC... | Mara\nINIT_PC... | Odo\nENDLEVEL | | | | 4");
    // Enough points for the first star, so that the outro is played at the end.
    Gameplay().score = Gameplay().star1Treshold;
    Odo().AddTarget(&Station("Oven"));
    Tap("Jar");
    const ItemCooker& oven = Part<ItemCooker>("Oven");
    // The end has to catch both of them at it, Mara at the jar and Odo held by the oven.
    Await("the work", [&] { return Station("Jar").IsWorking() && oven.IsOccupied(); });
    Await("the end", [] { return !Gameplay().IsActive(); });
    EXPECT_FALSE(oven.IsOccupied());

    // Twice the jar's work time of 4 seconds, so jam or a follow-up bun would have shown up by
    // now.
    StepSeconds(8);
    EXPECT_TRUE(IsPlaying(TimelineType::Outro));
    EXPECT_EQ(Tray(), "");
    EXPECT_EQ(Mara().actor->GetCurrentAnimationName(), "ambient");
}

TEST_F(OperativeTest, NeverWaitsForAStationOrAWalkThatIsGone) {
    AddItem("Jam");
    for (const char* name : {"Ahead", "Queued", "AtWork", "Hidden"}) AddMaker(name, ">Jam");
    Open();

    for (const char* name : {"Ahead", "Queued", "Tea"}) Tap(name);
    // A few frames put her on her way to the first station, so one destroyed station is her
    // present goal and the other is still in the queue.
    Step(3);
    At("Ahead").Destroy();
    At("Queued").Destroy();
    Work({});
    EXPECT_EQ(Tray(), "Tea");

    Tap("AtWork");
    Await("the work", [] { return Station("AtWork").IsWorking(); });
    At("AtWork").Destroy();
    At("Hidden").SetActive(false);
    // A tap on a hidden station must neither bring anything nor keep Work waiting.
    Work({"Hidden"});
    EXPECT_EQ(Tray(), "Tea");

    Tap("Bun");
    Mara().WalkTo(&Station("Tea"));  // as a script would
    Work({"Bun"});
    // The script's walk took the place of the one to the bun, and the two taps together bring a
    // single bun.
    EXPECT_EQ(Tray(), "Tea Bun");
}

TEST_F(OperativeTest, AHelperFetchesForTheMainTrayAndGoesHome) {
    AddItem("Jam");
    AddMaker("Jar", ">Jam", R"("OperativeTarget": {"operativeRole": "Helper1"})");
    changes = R"("Helper1 Home": {"OperativeTarget": {"interactionAnimation": "read"}})";
    Open(WITH_ODO);

    Tap("Jar");
    Await("Odo's way there", [] { return Odo().GetCurrentTarget() == &Station("Jar"); });
    // One operative is enough for a job, so Mara must not take on what Odo is already walking to.
    Mara().AddTarget(&Station("Jar"));
    EXPECT_FALSE(Mara().IsBusy()) << "Odo is on his way there";
    Work({});
    EXPECT_EQ(Tray(), "Jam");
    EXPECT_EQ(Odo().Current(), Station("Helper1 Home").node);
    EXPECT_EQ(Odo().actor->GetCurrentAnimationName(), "read");

    // The helper fills the main tray, so a full one stops him too.
    Carry("Tea Tea Tea");
    Work({"Jar"});
    EXPECT_TRUE(Refused("Jar"));
}

TEST_F(OperativeTest, AHelperWhoCannotGetHomeStaysWhereItIs) {
    Open(WITH_ODO);
    Work({});
    // Removed only after the opening moves are over, so it is the way back from the tea that
    // fails.
    Station("Helper1 Home").node = nullptr;

    Odo().AddTarget(&Station("Tea"));
    Work({});
    StepSeconds(1);
    EXPECT_EQ(Odo().Current(), Station("Tea").node);
    EXPECT_FALSE(Odo().IsBusy());
}

TEST_F(OperativeTest, AStationBlinksUntilItsLastJobAndGetsItsColourBack) {
    AddItem("Jam");
    AddMaker("Jar", ">Jam", R"("SpriteRenderer": {"color": "#ff8000"})");
    Open();
    OperativeTarget& jar = Station("Jar");
    const SpriteRenderer& picture = At<SpriteRenderer>("Jar");
    // Copied before the first blink. The colour has full red, so any darkening shows in that
    // channel.
    const Color own = picture.color;

    Tap("Jar");
    Step(10);
    EXPECT_LT(picture.color.r, own.r);
    // Stops and starts again within one frame, while the picture is still darkened. Taking that
    // shade for the station's own colour would make the comparisons below fail.
    jar.StopBlinking();
    Tap("Jar");  // in the same frame
    Await("the first visit", [&] { return jar.IsWorking(); });
    // The first of two jobs is being done, so the blinking has to go on for the second.
    EXPECT_TRUE(jar.IsBlinking());
    Work({});
    EXPECT_EQ(picture.color, own);

    Tap("Jar");
    Step(10);
    Mara().Halt();
    Step();
    EXPECT_EQ(picture.color, own);
    // Two jams for three taps, as the halted job brought nothing.
    EXPECT_EQ(Tray(), "Jam Jam");
}

TEST_F(OperativeTest, AStationHidesWhileWorkedAtThenUnlocksAnotherAndGoes) {
    AddItem("Jam");
    AddMaker("Locked", ">Jam", R"("active": false)");
    AddMaker("Crate", ">Jam", R"("OperativeTarget": {"customWorkTime": 3, "hideWhileWorking": true,
        "disappearAfterInteraction": true, "targetToUnlock": "Locked", "unlockDelay": 1})");
    Open();

    Tap("Crate");
    Await("the work", [] { return Station("Crate").IsWorking(); });
    // Just short of the 3 seconds of work, so the crate is hidden and the jam is still a promise.
    StepSeconds(2.9);
    EXPECT_FALSE(At<SpriteRenderer>("Crate").IsEnabled());
    EXPECT_EQ(Tray(), "(Jam)");
    // At 3.9 seconds the work is over but the unlock delay of 1 second is not. The next step
    // passes 4 seconds, when the locked station opens and the crate stays gone.
    StepSeconds(1);
    EXPECT_FALSE(At("Locked").IsActiveSelf());
    StepSeconds(.2);
    EXPECT_FALSE(At<SpriteRenderer>("Crate").IsEnabled());
    Work({"Locked"});
    EXPECT_EQ(Tray(), "Jam Jam");
}
