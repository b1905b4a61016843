/*
 * Checks which object the game points the player at, from the search that picks it to the pointer
 * that shows it and the autoplay that plays without the player. Some tests ask HintSearch
 * directly, either for a guest or for an item, and need no waiting. Others let time pass and read
 * the current hint from the hint manager, so there the delay, pauses, minigames and level changes
 * matter too. Stations and recipes a test adds have to be in place before it opens the level.
 */
#include "data/profile/PlayerProfile.h"
#include "level/hints/HintManager.h"
#include "level/hints/HintPointer.h"
#include "level/hints/HintSearch.h"
#include "support/KitchenTest.h"
#include "world/customers/Customer.h"
#include "world/orders/Order.h"
#include "world/orders/OrderManager.h"
#include "world/places/OrderTarget.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/OperativeTarget.h"
#include "world/stations/Stocker.h"

using testing::ElementsAre;
using testing::IsSupersetOf;

class HintTest : public KitchenTest {
protected:
    // Builds a new search over the guests who can be hinted at this moment, so each call reflects
    // the current tray, stations and queue. An empty string means there is nothing to advise.
    static std::string Advice(Customer& guest) {
        const Hint hint = HintSearch(M::OM()->GetHintableCustomers()).GetObjectToHint(&guest);
        return hint.target ? hint.target->object->name : "";
    }

    // Gives the station's name and its priority in one string, as in "Grill 1", or an empty string
    // if no step can be taken now.
    static std::string FirstStep(std::string_view item) {
        HintScore score;
        const ItemMaker* const station = HintSearch().GetFirstStepItemMaker(ItemNamed(item), score);
        return station ? Concat(station->object->name, " ", score.priority) : "";
    }

    static std::string Hinted() { return M::HM()->HintedObject() ? M::HM()->HintedObject()->name : ""; }

    // Returns with the guest's satisfaction just lowered to 2 and no hint shown yet, so a test can
    // time the hint from here. The two seconds before that prove that a contented guest brings
    // none.
    Customer& OpenWithImpatientGuest() {
        Open("ORDER | Baker | Tea | Table1");
        M::HM()->satisfactionThresholds = {{3, 4}, {0, 2}};
        Customer& guest = AwaitOrderAt("Table1");
        StepSeconds(2);
        EXPECT_EQ(Hinted(), "");
        guest.SetSatisfaction(2);
        return guest;
    }
};

TEST_F(HintTest, GoesBackAlongTheRecipesToWhatCanBeDoneNow) {
    AddItem("Milk", ItemType::Virtual);
    for (const char* name : {"Toast", "Cocoa", "Jam", "Hen", "Egg", "Ice"}) AddItem(name);
    // Recipes read as input>output, and an empty input means that the station gives its item out
    // of nothing.
    AddMaker("Grill", "Bun>Toast");
    AddMaker("Pan", ">Milk");
    AddMaker("Pot", "Milk>Cocoa");
    AddCooker("Oven", "Bun", "Cake");
    AddStocker("Shelf", ">Jam", R"("initialCount": 1)");
    AddMaker("Pantry", ">Shelf");
    AddMaker("Coop", "Egg>Hen Hen>Egg");
    AddStocker("Box", ">Ice >Crate", R"("initialCount": 0)");
    AddStocker("Crate", ">Box", R"("initialCount": 0)");
    Open();

    // Toast takes two steps, Bun and then Grill, hence the 2. The way to Cake is as long but leads
    // through a cooker, which makes it 6.
    EXPECT_EQ(FirstStep("Toast"), "Bun 2");
    EXPECT_EQ(FirstStep("Cake"), "Bun 6");
    EXPECT_EQ(FirstStep("Egg"), "") << "a ring of recipes";
    EXPECT_EQ(FirstStep("Ice"), "") << "two empty stocks that fill each other";

    EXPECT_EQ(FirstStep("Jam"), "Shelf 1");
    // With the shelf empty the search goes one station further back, to the one that restocks it.
    Part<Stocker>("Shelf").SetCounter(0);
    EXPECT_EQ(FirstStep("Jam"), "Pantry 2");

    EXPECT_EQ(FirstStep("Cocoa"), "Pan 2");
    // Milk is virtual and is never carried. Once Pan has made it, Pot becomes the next step and
    // the score goes from 2 to 101.
    Work({"Pan"});
    EXPECT_EQ(FirstStep("Cocoa"), "Pot 101");

    // The tap only sends Mara on her way. The bun counts as fetched already, so it is not advised
    // again and Toast moves on to Grill.
    Tap("Bun");
    EXPECT_EQ(FirstStep("Bun"), "") << "it is on its way";
    EXPECT_EQ(FirstStep("Toast"), "Grill 1");
    Work({"Oven"});
    EXPECT_EQ(FirstStep("Cake"), "");
    // While the oven is busy there is nothing to do for Cake, and after five seconds the finished
    // cake is to be taken out.
    StepSeconds(5);
    EXPECT_EQ(FirstStep("Cake"), "Oven 50");
}

TEST_F(HintTest, LeadsThroughAWholeVisitAndMakesRoomForWhoWaits) {
    Open("ORDER | Baker | Tea Bun | Table1\nORDER | Painter | Tea | Table1 | 1");
    Customer& first = AwaitOrderAt("Table1");
    StepSeconds(2);
    // The second guest arrives last and is therefore at the back of the list, but must wait while
    // Table1 is taken.
    Customer& queuing = *M::OM()->customers.back();

    // With Tea marked as visited, Bun is the only one of the two dishes whose station is still new
    // to the player.
    M::PP()->VisitOperativeTarget("Tea");
    EXPECT_EQ(Advice(first), "Bun") << "a station never seen goes first";
    Carry("Bun Bun Bun");
    EXPECT_EQ(Advice(first), "Table1") << "serving makes room for the tea";
    Carry("Bun");
    EXPECT_EQ(Advice(queuing), "Tea") << "for the guest in the way";
    Carry("Bun Tea");
    EXPECT_EQ(Advice(first), "Table1");

    Work({"Table1"});
    AwaitPayer();
    EXPECT_EQ(Advice(first), "Till");
    EXPECT_EQ(Advice(queuing), "Table1");
}

TEST_F(HintTest, WhoPaysAtTheTableIsPointedAtThereUntilTheyGiveUp) {
    // The table cannot be cleaned, so a hint there can only be about the payment.
    changes = R"("Table1": {"OrderTargetTable": {"paymentType": "Here", "cleanable": false}})";
    Open("ORDER | Baker | Tea | Table1");
    Customer& guest = AwaitOrderAt("Table1");
    Work({"Tea", "Table1"});
    Await("the wish to pay", [&] { return guest.CurrentAction() == CustomerAction::Checkout; });
    guest.SetSatisfaction(.5f);
    Await("a hint", [] { return Hinted() != ""; });
    EXPECT_EQ(Hinted(), "Table1");
    StepSeconds(6);
    EXPECT_EQ(Hinted(), "");
}

TEST_F(HintTest, AFullTrayIsEmptiedByServingOrElseByThrowingAway) {
    Open("INVENTORY | Mara | 2\nORDER | Baker | Tea | Table1\nORDER | Painter | Bun | Table2");
    Customer& guest = AwaitOrderAt("Table1");
    Customer& other = AwaitOrderAt("Table2");
    // Two buns fill the tray of two, and the guest at Table1 wants tea. Room can be made by
    // serving the bun ordered at Table2, and once that guest has left only a tray slot remains.
    Carry("Bun Bun");
    EXPECT_EQ(Advice(guest), "Table2");
    other.InstantLeave();
    EXPECT_EQ(Advice(guest), "Slot_01");
}

TEST_F(HintTest, ShowsAfterADelayAtItsPointAndGoesWhenItIsFollowed) {
    layout = R"({"name": "Spout", "position": [5, 5], "HintPoint": {}})";
    // This point stands in for Tea, so the pointer appears at TeaCosy's position while the hinted
    // object is still Tea. Spout names no target and is warned about once.
    things = R"({"name": "TeaCosy", "position": [1, 2], "HintPoint": {"targetGameObject": "Tea"}})";
    OpenWithImpatientGuest();
    // The checks at 0.4 and 0.6 seconds lie on either side of the half-second spawn delay.
    StepSeconds(.4);
    EXPECT_EQ(Hinted(), "");
    StepSeconds(.2);
    ASSERT_EQ(Hinted(), "Tea");
    EXPECT_EQ(Scenes::Find<HintPointer>()->object->Position(), At("TeaCosy").Position());

    // Here PauseGame(false) halts the game and PauseGame(true) lets it run on. The ripple must be
    // gone during the halt and return after it.
    for (const bool running : {false, true}) {
        M::LM()->PauseGame(running);
        Step();
        EXPECT_EQ(Scenes::FindObject("Ripple") != nullptr, running);
    }

    Tap("Tea");
    EXPECT_EQ(Hinted(), "");
    Await("the next hint", [] { return Hinted() != ""; });
    EXPECT_EQ(Hinted(), "Table1");

    // Switching hints off outweighs a later EnableHints, even for an impatient guest.
    M::HM()->ToggleHints(false);
    M::HM()->EnableHints();
    StepSeconds(3);
    EXPECT_EQ(Hinted(), "");
    EXPECT_EQ(std::ranges::count(DebugManager::warningLog, "Hint Point: Spout target is not set"), 1);
}

TEST_F(HintTest, NoneLiesOverAMinigame) {
    layout = R"({"name": "Board", "Minigame": {}})";
    OpenWithImpatientGuest();
    Minigame& board = At<Minigame>("Board");
    board.Init({});
    // Two seconds would be ample for a hint without the minigame. It comes once the board is
    // finished, even if the game was lost.
    StepSeconds(2);
    EXPECT_EQ(Hinted(), "");
    board.OnMinigameFinish(false);
    Await("a hint", [] { return Hinted() != ""; });
}

TEST_F(HintTest, LeavesATableWhoseDishHasGoneToSomebodyElse) {
    OpenWithImpatientGuest();
    Carry("Tea");
    Await("a hint", [] { return Hinted() != ""; });
    ASSERT_EQ(Hinted(), "Table1");
    // Emptying the tray makes the shown hint to Table1 useless, so it must move back to Tea.
    Carry("");
    Await("the next hint", [] { return Hinted() == "Tea"; });
}

TEST_F(HintTest, NothingOfAChosenHintReachesTheNextLevel) {
    OpenWithImpatientGuest();
    Step(5);
    // Opens a level without orders while the last one was still working towards a hint. A second
    // is longer than the delay, so a leftover would show by then.
    Open();
    StepSeconds(1);
    EXPECT_EQ(Scenes::Find<HintPointer>(), nullptr);
}

TEST_F(HintTest, TellsTheDesignerOfRecipesThatItCannotFollow) {
    AddItem("Jam");
    AddMaker("Urn", ">Tea");
    AddStocker("Shelf", ">Jam", "");
    Add("Idle", "Maker", R"("ItemMaker": {"recipes": [{"input": "Bun"}]})");
    Open();
    EXPECT_THAT(DebugManager::warningLog, IsSupersetOf({"Remove one of concurent recipes Urn( , Tea) <-> Tea( , Tea)",
                                                        "Idle(Bun, ) output is empty. Check if ItemMaker is needed."}));
    // The errors are compared exactly and the warnings only as a subset, so a second error would
    // fail the test.
    EXPECT_THAT(DebugManager::errorLog, ElementsAre("There is no way to restock Shelf"));
}

TEST_F(HintTest, AGuestWithAKeyIsHelpedAtTheRackOrByTheCleaningThatBringsOneBack) {
    // There is a single key and, below, a single slot, so the second guest depends on the first
    // one giving the key back.
    Add("Key", "Station", R"("Item": {}, "KeySetter": {"variantSwitch": "Rack"}, "Stocker": {"initialCount": 1})");
    things += R"({"name": "Rack", "tag": "BEACH", "from": "Places/Rack", "OrderTarget": {"queueTargets": ["Waiting1"]},
        "OrderTargetVariantSwitch": {"keys": ["Key"], "orderTargetTemplates": ["@Places/Variant"], "orderTargetSlots": ["Pitch"]}},
        {"name": "Pitch", "from": "Places/Slot", "position": [3, -3.6, -3.6], "OrderTargetSlot": {"queueTargets": ["Waiting1"]}})";
    Open("ORDER | Baker | Tea | BEACH(key=Key)\nORDER | Painter | Tea | BEACH(key=Key)");
    StepSeconds(3);
    Customer& second = *M::OM()->customers.back();
    EXPECT_EQ(Advice(second), "Key");

    Work({"Key"});
    const Ref<Customer> first = &AwaitOrderAt("Variant");
    EXPECT_EQ(Advice(second), "Tea") << "for the guest in the only deckchair";
    Work({"Tea", "Variant"});
    // After the payment the used place itself is advised, since cleaning it brings the key back
    // for the second guest.
    Await("the payment", [&] { return first->paid; });
    EXPECT_EQ(Advice(second), "Variant");
}

TEST_F(HintTest, GuestsWhoWaitForEachOthersRoomsGetNoHint) {
    things =
        R"({"name": "East", "from": "Places/HotelRoom", "position": [6, 0.6, 0.6], "OrderTargetChangingRoom": {"queueTargets": ["Waiting1"]}},
                {"name": "West", "from": "Places/HotelRoom", "position": [3, 0.6, 0.6], "OrderTargetChangingRoom": {"queueTargets": ["Waiting1"]}})";
    Open("ORDER | Baker | Tea | East\nORDER | Painter | Tea | West");
    Customer &baker = AwaitOrderAt("East"), &painter = AwaitOrderAt("West");
    for (const auto& [guest, room] : {std::pair{&baker, "West"}, {&painter, "East"}}) {
        guest->nextAction = CustomerAction::Occupy;
        // The guest's own routine is stopped first, so that it cannot compete with the new walk to
        // the other's room.
        guest->StopAllRoutines();
        guest->GoToOrderPoint(&Part<OrderTarget>(room), true);
    }
    ASSERT_TRUE(!baker.orderTarget && !painter.orderTarget);
    // Each guest is blocked by the other, and the search has to notice the circle and end with no
    // advice.
    EXPECT_EQ(Advice(baker), "");
}

TEST_F(HintTest, AutoplayGoesOnFromAMenu) {
    Open();
    M::DM()->ToggleAutoplay();
    // Leaves the level for the menu with autoplay on. Nothing is tapped, so reaching gameplay
    // again is autoplay's doing.
    M::MM()->PlayContent(ContentType::MainMenu, ContentType::GamePlay);
    AwaitContent(ContentType::GamePlay);
    M::DM()->ToggleAutoplay();
    EXPECT_EQ(M::MM()->LevelID(), LEVEL);
}

TEST_F(HintTest, AutoplaySkipsTheStoryButPlaysTheDay) {
    constexpr auto DAY =
        "INIT_PC | Mara\nORDER | Baker | Tea Bun | Table1 | 2\nORDER | Painter | Tea Bun Bun | Table1 | 2";
    intro = "SPAWN | Bea | | Door | 500";
    Boot();
    M::HM()->ToggleHints(false);  // as the game does by itself after some levels
    int payments = 0;
    M::EM()->CustomerPaid.Subscribe(&listener, [&] { ++payments; });
    // The first pass turns autoplay on while the intro is still to be played, the second during
    // the day itself. Only the second goes on until the next level.
    for (const bool duringTheStory : {true, false}) {
        duringTheStory ? Load(DAY) : Start(DAY);
        payments = 0;
        M::DM()->ToggleAutoplay();
        Await("both payments", [&] { return payments == 2; });
        // The reference becomes empty when the yard is destroyed, which shows that the level was
        // left.
        const Ref<Object> yard = &At("9_yard");
        if (!duringTheStory) Await("the next level", [&] { return !yard; });
        M::DM()->ToggleAutoplay();
        intro.clear();
    }
    // Autoplay must leave the normal hint delay behind once it is switched off.
    EXPECT_EQ(M::HM()->hintSpawnDelay, .5f);
}
