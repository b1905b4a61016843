/*
 * Checks how minigames and the running level keep out of each other's way. One test holds a
 * visitor, a restocking bucket and a staged object still through a long minigame and then lets
 * time resume; the other ends the level while a station that launches a minigame is at work.
 */
#include "level/props/Stageable.h"
#include "minigames/MinigameManager.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "support/KitchenTest.h"
#include "world/orders/OrderManager.h"
#include "world/stations/OperativeTarget.h"
#include "world/stations/Stocker.h"

namespace {

// Nothing gets worse in the level while the player is busy with a minigame.
TEST_F(KitchenTest, TheLevelRestsDuringAMinigame) {
    AddItem("Jam");
    AddStocker("Bucket", ">Jam", R"("initialCount": 1, "autoRestockType": "WhenNotFull", "autoRestockDelay": 5)");
    Add("Bell", "Station", R"("OrderTerminal": {})");
    things += R"({"name": "Puzzle", "Minigame": {}},
                 {"name": "Hearth", "Stageable": {"stages": [{"stageGameObject": "Blaze"}, {"stageGameObject": "Embers"}],
                                                  "autoActionType": "NextStage", "autoActionTimeout": 12},
                  "children": [{"name": "Blaze"}, {"name": "Embers", "active": false}]},)";
    changes = R"("Table1": {"OrderTargetTable": {"terminal": "Bell"}})";
    Open("ORDER | Baker | Tea | Table1");
    Object& blaze = At("Blaze");
    // Waits until the visitor's order shows at the bell, so that patience is what could run out
    // next.
    Await("the visitor", [] { return M::OM()->customers.size() == 1 && At<BubbleSpeaker>("Bell").bubble; });
    const int stock = Part<Stocker>("Bucket").Count();

    Minigame& puzzle = *M::MGM()->Find("Puzzle");
    // The level is paused before Init, as a minigame runs in place of the main gameplay.
    M::LM()->Pause();
    puzzle.Init({});
    // Thirty seconds would cover several restocks of 5 seconds and two stage changes of 12, so any
    // clock left running would show.
    StepSeconds(30);
    puzzle.OnMinigameFinish(false);
    StepSeconds(.1f);
    EXPECT_EQ(M::OM()->customers.size(), 1);
    EXPECT_EQ(Part<Stocker>("Bucket").Count(), stock);
    EXPECT_TRUE(blaze.IsActiveSelf());

    // The same visitor and bucket must change now, which proves that they were held and not merely
    // idle.
    StepSeconds(25);
    EXPECT_EQ(M::OM()->customers.size(), 0);
    EXPECT_GT(Part<Stocker>("Bucket").Count(), stock);
}

TEST_F(KitchenTest, WorkThatOutlastsTheGameplayIsJustWork) {
    things += R"({"name": "Puzzle", "Minigame": {}},)";
    AddStocker("Shelf", ">Tea", R"("initialCount": 1)");
    AddMaker("Board", ">Shelf",
             R"("MinigameLauncher": {"minigame": "Puzzle", "minigameType": "restockBasedMinigame"})");
    Start("INIT_PC... | Mara\nENDLEVEL | | | | 2");
    // The work takes longer than the 2 given in the ENDLEVEL row, so the summary comes up around
    // it and the launcher must not start the puzzle.
    Part<OperativeTarget>("Board").customWorkTime = 2.5f;
    Tap("Board");
    Await("the summary", [] { return IsResultShown(); });
    EXPECT_FALSE(At<Minigame>("Puzzle").IsActive());
}

}  // namespace
