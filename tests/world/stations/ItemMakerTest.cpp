/*
 * Checks what a maker does with its recipes, written as input>output, where a missing input means
 * it gives something for nothing. The outcome depends on the kind of the output, on the tray and
 * on virtualItem, the unfinished dish in hand. Later tests follow dishes that fly to guests, stock
 * that is used up, the bubble of an unfinished dish, and the prediction of what a chain of makers
 * ends in.
 */
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "support/KitchenTest.h"
#include "world/customers/Customer.h"
#include "world/orders/Order.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/OperativeTarget.h"
#include "world/stations/Stocker.h"

using ItemMakerTest = KitchenTest;

TEST_F(ItemMakerTest, DecidesByWhatItGivesAndWhatItTakes) {
    for (const char* name : {"Milk", "Froth", "Batter"}) AddItem(name, ItemType::Virtual);
    for (const char* name : {"Cocoa", "Toast"}) AddItem(name);
    AddItem("Balloon", ItemType::AutoServe);
    AddItem("Polish", ItemType::Service);
    AddCooker("Oven", "Batter", "Cake");
    // Starts one short of full, so the first visit to the board fills it and the second is
    // refused.
    AddStocker("Shelf", ">Toast", R"("initialCount": 1, "maxCount": 2)");
    const std::pair<const char*, const char*> makers[] = {
        {"Bowl", ">Batter"},     {"Board", ">Shelf"},        {"Pan", ">Milk"},
        {"Whisk", "Milk>Froth"}, {"Pump", ">Balloon"},       {"Rag", "Milk>Polish"},
        {"Brush", ">Polish"},    {"Pot", "Milk>Cocoa >Tea"}, {"Grill", "Bun>Toast"},
    };
    for (const auto& [name, recipes] : makers) AddMaker(name, recipes);
    Open();
    int warnings = 0;
    M::EM()->InventoryFull.Subscribe(&listener, [&] { ++warnings; });

    // All rows run in one kitchen, so their order matters: the second finds the oven busy because
    // of the first, and the fourth finds the shelf full because of the third. Carry sets the tray
    // afresh for each.
    const struct {
        const char *what, *tray;
        std::vector<const char*> visits;
        const char* outcome;
    } cases[] = {
        {"starts an idle cooker", "", {"Bowl"}, "(Batter) | Batter"},
        {"not a busy one", "", {"Bowl"}, "refused:  | "},
        {"fills a stock", "", {"Board"}, " | "},
        {"not a full one", "", {"Board"}, "refused:  | "},
        {"begins a dish", "", {"Pan"}, "(Milk) | Milk"},
        {"adds to it", "", {"Pan", "Whisk"}, "(Froth) | Froth"},
        {"nobody wants what would fly", "", {"Pump"}, "refused:  | "},
        {"a service ends a dish", "", {"Pan", "Rag"}, " | "},
        {"a service out of nothing", "", {"Brush"}, "refused:  | "},
        {"finishes a dish, and does nothing else", "", {"Pan", "Pot"}, "Cocoa | "},
        {"without one, hands out", "Bun", {"Pot"}, "Bun Tea | "},
        {"lacks the input", "Tea", {"Grill"}, "refused: Tea | "},
        {"the output replaces the input on a full tray", "Tea Bun Tea", {"Grill"}, "Tea Tea Toast | "},
        {"no room", "Bun Bun Bun", {"Pot"}, "refused: Bun Bun Bun | "},
        {"no room for a dish", "Bun Bun Bun", {"Pan", "Pot"}, "refused: Bun Bun Bun | "},
    };
    for (const auto& [what, tray, visits, outcome] : cases) {
        Carry(tray);
        for (const char* station : visits) Work({station});
        const Item* const inHand = Mara().virtualItem;
        // Puts refusal, tray and dish in hand into one string. After the pan this is "(Milk) |
        // Milk": the tray shows the dish as expected, and the hand holds it. Only the last visit
        // of a row is asked about its refusal.
        EXPECT_EQ(Concat(Refused(visits.back()) ? "refused: " : "", Tray(), " | ", inHand ? inHand->object->name : ""),
                  outcome)
            << what;
    }
    EXPECT_EQ(Part<Stocker>("Shelf").Count(), 2);
    // Seven rows end in a refusal, but only two warnings may come, as many as there are rows with
    // three buns on the tray. A busy oven, a full shelf or a missing input is no reason to call
    // the tray full.
    EXPECT_EQ(warnings, 2);
}

TEST_F(ItemMakerTest, SendsFlyingDishesToTheGuestWhoWantsThem) {
    AddItem("Air", ItemType::Virtual);
    AddItem("Balloon", ItemType::AutoServe);
    AddMaker("Pump", ">Balloon");
    AddMaker("Bellows", ">Air");
    AddMaker("Knot", "Air>Balloon");
    AddMaker("Steamer", "Tea>Balloon");
    Open("ORDER | Baker | Balloon Balloon Balloon | Table1");
    Customer& guest = AwaitOrderAt("Table1");
    const std::shared_ptr<Order> order = guest.order;

    Carry("Tea");
    // A balloon made from something on the tray is refused even though a guest wants one, and the
    // tea stays where it is. The pump makes one from nothing and the knot from the dish in hand,
    // and both of these fly.
    Work({"Steamer"});
    EXPECT_TRUE(Refused("Steamer"));
    Work({"Pump", "Bellows", "Knot"});
    Await("two balloons", [&] { return order->itemsLeft.size() == 1; });
    EXPECT_EQ(Tray(), "Tea");

    Work({"Pump"});
    // The shared order outlives the guest, so it can still be read after the balloon has lost its
    // goal.
    guest.InstantLeave();  // while the third is in the air
    StepSeconds(3);
    EXPECT_FALSE(order->success);
}

TEST_F(ItemMakerTest, ADishThatIsSentWhileAnotherFliesGoesToTheNextGuest) {
    AddItem("Balloon", ItemType::AutoServe);
    AddMaker("Pump", ">Balloon");
    Open("ORDER | Baker | Balloon | Table1\nORDER | Fisher | Balloon | Table2");
    const std::shared_ptr<Order> first = AwaitOrderAt("Table1").order, second = AwaitOrderAt("Table2").order;

    Tap("Pump");
    Await("the first to fly", [&] { return !first->itemsInFlight.empty(); });
    Tap("Pump");
    Await("the second to fly", [&] { return !second->itemsInFlight.empty(); });
    // Proves that the first balloon was still in the air when the second took off. The second
    // therefore went to the other table because of what was in flight, not because the first order
    // was already served.
    EXPECT_FALSE(first->complete);
    Await("both to land", [&] { return first->success && second->success; });
}

TEST_F(ItemMakerTest, AFlyingDishGoesToWhoeverWaitsForItWhenItIsReady) {
    AddItem("Balloon", ItemType::AutoServe);
    AddMaker("Pump", ">Balloon");
    Open("ORDER | Baker | Balloon | Table1\nORDER | Fisher | Balloon | Table2");
    Customer& first = AwaitOrderAt("Table1");
    const std::shared_ptr<Order> second = AwaitOrderAt("Table2").order;
    Tap("Pump");
    Await("the work", [] { return Part<OperativeTarget>("Pump").IsWorking(); });
    // She leaves after the work has begun but before the balloon is ready, so the guest must be
    // chosen at the end of the work and not at the tap.
    first.InstantLeave();
    Await("the other to be served", [&] { return second->success; });
}

TEST_F(ItemMakerTest, TakesStockAtOnceButForADishOnlyWhenThatIsFinished) {
    AddItem("Milk", ItemType::Virtual);
    AddItem("Cocoa");
    AddStocker("Jug", ">Milk", R"("initialCount": 2)");
    AddMaker("Pot", "Milk>Cocoa");
    AddStocker("Hamper", ">Cocoa >Bun", R"("initialCount": 3)");
    Open();
    const Stocker &jug = Part<Stocker>("Jug"), &hamper = Part<Stocker>("Hamper");

    Work({"Jug"});
    // Milk is only a dish in hand so far, so the stock stays at 2. It drops to 1 when the pot
    // turns the milk into cocoa.
    EXPECT_EQ(jug.Count(), 2);
    Work({"Pot"});
    EXPECT_EQ(jug.Count(), 1);

    Carry("");
    // Two visits bring three items, each taking one from the stock of three.
    Work({"Hamper", "Hamper"});
    EXPECT_EQ(Tray(), "Cocoa Bun Cocoa");
    EXPECT_EQ(hamper.Count(), 0);
    // The tray is emptied first, so the refusal can only come from the empty hamper and not from a
    // lack of room.
    Carry("");
    Work({"Hamper"});
    EXPECT_TRUE(Refused("Hamper"));
}

TEST_F(ItemMakerTest, TheBubbleOfADishStaysUntilThatIsFinishedOrGivenUp) {
    AddItem("Milk", ItemType::Virtual);
    AddItem("Cocoa");
    AddMaker("Pan", ">Milk");
    AddMaker("Pot", "Milk>Cocoa");
    Open();
    // Four ways to end a dish: the pot finishes it, and the other three stations make her give it
    // up. No guest is in the kitchen, so a visit to the table or the till is enough for that.
    for (const char* next : {"Pot", "Tea", "Table1", "Till"}) {
        // The same dish is begun twice, and its bubble has to survive that as well.
        Work({"Pan", "Pan"});
        StepSeconds(2);
        EXPECT_NE(Mara().bubbleSpeaker->bubble, nullptr) << next;
        Work({next});
        StepSeconds(2);
        EXPECT_EQ(Mara().bubbleSpeaker->bubble, nullptr) << next;
    }
    EXPECT_EQ(Tray(), "Cocoa Tea");
}

TEST_F(ItemMakerTest, AnItemThatIsBeingThrownAwayMakesRoom) {
    // A tray of two places, which the two buns fill.
    Open("INVENTORY | Mara | 2");
    Work({"Bun", "Bun"});
    StepSeconds(2);
    Work({"Tea"});
    ASSERT_TRUE(Refused("Tea"));

    Mara().SetItemOnUnderRemove(0);
    // With a minute left the bun cannot run out during the test, so the tea must get its place
    // while the removal is still under way.
    Mara().SetItemRemovableTimeLeft(0, 60);
    Work({"Tea"});
    EXPECT_EQ(Tray(), "Bun Tea");
}

TEST_F(ItemMakerTest, PredictionsFollowAChainOfMakersButNotARing) {
    // The makers bear the names of items, so the output of one leads on to the next: A gives B,
    // and B gives Tea. Hen and Egg give each other.
    for (const auto& [name, output] : {std::pair{"A", "B"}, {"B", "Tea"}, {"Hen", "Egg"}, {"Egg", "Hen"}})
        Add(name, "Maker",
            Concat(R"("ItemMaker": {"getLastOutputOfOutput": true, "recipes": [{"output": ")", output, "\"}]}"));
    Add("Fork", "Maker",
        R"("ItemMaker": {"getLastOutputOfOutput": true, "recipes": [{"output": "A"}, {"output": "B"}]})");
    Open();

    EXPECT_EQ(ItemMaker::GetOutputOfItem(ItemNamed("A")), ItemNamed("Tea"));
    // Following the ring has to end when it is back at the start, rather than go round for good.
    EXPECT_EQ(ItemMaker::GetOutputOfItem(ItemNamed("Hen")), ItemNamed("Hen"));
    // Two recipes leave no single answer, although A and B both end in Tea.
    EXPECT_EQ(ItemMaker::GetOutputOfItem(ItemNamed("Fork")), nullptr);
}
