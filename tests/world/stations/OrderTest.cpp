/*
 * Orders are played from arrival to result: a guest comes to Table1, trays are carried there or a
 * minigame is finished by hand, and the order's flags, bonuses and hearts are then read. Levels
 * are written as order lines, while the members things and changes supply extra objects and
 * altered settings, so they have to be filled before Open. PlayPuzzle stands in for the player in
 * the tests with a minigame. The renewal tests reuse one order over several rounds and look for
 * state that leaks from one round to the next.
 */
#include "minigames/MinigameLauncher.h"
#include "support/KitchenTest.h"
#include "world/customers/Customer.h"
#include "world/orders/Order.h"
#include "world/stations/ItemMaker.h"
#include "world/stations/Stocker.h"

class OrderTest : public KitchenTest {
protected:
    static std::string Launcher(std::string_view type) {
        return Concat(R"("MinigameLauncher": {"minigame": "Puzzle", "minigameType": ")", type, "\"}");
    }

    void AddPuzzle() { things += R"({"name": "Puzzle", "Minigame": {}},)"; }

    void PlayPuzzle(bool won) {
        Minigame& puzzle = At<Minigame>("Puzzle");
        Await("the minigame", [&] { return puzzle.IsActive(); });
        StepSeconds(2);
        // The score is set by hand before the finish, and the flag passed on is the reverse of
        // won: true reports a loss.
        puzzle.score = 1;
        puzzle.OnMinigameFinish(!won);
        Work({});
    }
};

TEST_F(OrderTest, EarnsBonusesAndHeartsByHowItIsServed) {
    const struct {
        const char* order;
        std::vector<const char*> trays;
        float waited, heartsBefore, heartsAfter;
        const char* bonuses;
    } cases[] = {
        {"Tea Bun", {"Bun Tea"}, 0, 2.8f, 3.8f, "FullOrder QuickService "},
        {"Tea Bun", {"Bun Tea"}, 99, 2.3f, 3, "FullOrder "},
        {"Tea", {"Tea"}, 99, 2.8f, 3.8f, ""},
        {"Tea Tea", {"Tea", "Tea"}, 99, 2.8f, 3, ""},
        {"Tea Bun", {"", "Tea Bun"}, 99, 2.3f, 3, "FullOrder "},
    };
    for (const auto& [wanted, trays, waited, heartsBefore, heartsAfter, expected] : cases) {
        SCOPED_TRACE(Concat(wanted, " at ", heartsBefore));
        Open(Concat("ORDER | Baker | ", wanted, " | Table1"));
        Customer& guest = AwaitOrderAt("Table1");
        // The handler refers to this round's string, so it is subscribed under ear, which has the
        // same scope, and not under the fixture's longer-lived listener.
        Tracked ear;
        std::string bonuses;
        M::EM()->BonusEarned.Subscribe(&ear,
                                       [&](BonusType type, auto, auto) { bonuses += Concat(EnumName(type), " "); });
        // Set just before serving, the timer decides QuickService: of the rows with both items on
        // one tray, the one with 0 earns it and those with 99 do not.
        guest.order->timer = waited;
        for (const char* tray : trays) {
            Carry(tray);
            // Hearts are reset before each tray, so heartsAfter shows what the last visit alone
            // did. For two trays of Tea that is 2.8 to 3, while a single Tea that fills the order
            // at once goes from 2.8 to 3.8.
            guest.SetSatisfaction(heartsBefore);
            Work({"Table1"});
        }
        EXPECT_TRUE(guest.order->success);
        EXPECT_NEAR(guest.satisfaction, heartsAfter, .01f);
        EXPECT_EQ(bonuses, expected);
    }
}

TEST_F(OrderTest, AMinigameItemIsServedByItsResultAndWithoutAGameLikeAnyOther) {
    AddPuzzle();
    things += Concat(R"({"name": "Turn", "Item": {"type": "Minigame"}, )", Launcher("coinBasedMinigame"), "},");
    AddItem("Dud", ItemType::Minigame);

    Open("ORDER | Baker | Turn Tea | Table1");
    std::shared_ptr<Order> order = AwaitOrderAt("Table1").order;
    Tap("Table1");
    PlayPuzzle(true);
    // Winning settles Turn, but Tea is still owed, so the order must stay open.
    EXPECT_FALSE(order->complete);
    Work({"Tea", "Table1"});  // after the game has reported
    EXPECT_TRUE(order->success);

    Open("ORDER | Baker | Turn | Table1");
    order = AwaitOrderAt("Table1").order;
    Tap("Table1");
    PlayPuzzle(false);
    // A lost game ends the order without success and drives the guest out.
    EXPECT_TRUE(order->complete && !order->success);
    EXPECT_EQ(order->customer->CurrentAction(), CustomerAction::ForcedLeave);

    // Dud has the Minigame type but no launcher, so a plain visit with nothing carried has to be
    // enough.
    Open("ORDER | Baker | Dud | Table1");
    order = AwaitOrderAt("Table1").order;
    Work({"Table1"});
    EXPECT_TRUE(order->success);
}

TEST_F(OrderTest, APlaceWithAMinigameCompletesItsOrderWhenThatIsWon) {
    AddPuzzle();
    changes = Concat(R"("Table1": {)", Launcher("coinBasedMinigame"), "}");
    Open("ORDER | Baker | Tea | Table1");
    const std::shared_ptr<Order> order = AwaitOrderAt("Table1").order;
    Carry("Tea");
    Tap("Table1");
    PlayPuzzle(true);
    EXPECT_TRUE(order->complete && order->success);
}

TEST_F(OrderTest, APlaceHasItsMinigameWhereTheLevelBringsItAndNotTwiceInARow) {
    // The launcher names its game through minigameOfLevel. The first level has no object called
    // Puzzle, so Tea is served plainly there; the second adds it through layout.
    changes = R"("Table1": {"OrderTargetTable": {"paymentType": "Auto", "cleanable": false},
                            "MinigameLauncher": {"minigameOfLevel": "Puzzle", "rest": 30}})";
    const auto serve = [&](bool withPuzzle) {
        const std::shared_ptr<Order> order = AwaitOrderAt("Table1").order;
        Carry("Tea");
        Tap("Table1");
        if (withPuzzle) PlayPuzzle(true);
        Work({});
        EXPECT_TRUE(order->success);
        EXPECT_EQ(order->orderHasMinigame, withPuzzle);
    };
    Open("ORDER | Baker | Tea | Table1");
    serve(false);

    layout = R"({"name": "Puzzle", "Minigame": {}})";
    Open("ORDER | Baker | Tea | Table1\nORDER | Fisher | Tea | Table1\nORDER | Postie | Tea | Table1 | 60");
    serve(true);
    // The second guest comes before the rest of 30 is over and gets no game; the 60 on the third
    // order line puts that guest beyond it.
    serve(false);
    serve(true);
}

TEST_F(OrderTest, ARestockingMinigameGivesItsStars) {
    AddPuzzle();
    AddStocker("Shelf", ">Tea", R"("initialCount": 1)");
    AddMaker("Board", ">Shelf", Launcher("restockBasedMinigame"));
    Open();
    // The loss comes first and leaves the shelf at 1; the win then adds 3, which makes 4.
    for (const auto& [won, count] : {std::pair{false, 1}, {true, 4}}) {
        Tap("Board");
        PlayPuzzle(won);
        EXPECT_EQ(Part<Stocker>("Shelf").Count(), count);
    }
}

TEST_F(OrderTest, ARenewedOrderForgetsTheMinigameThatWasLost) {
    AddPuzzle();
    things += Concat(R"({"name": "Turn", "Item": {"type": "Minigame"}, )", Launcher("coinBasedMinigame"), "},");
    changes = R"("Table1": {"OrderTargetTable": {"paymentType": "Auto", "cleanable": false}})";
    Open("ORDER | Baker | Turn | Table1(rnw=2)");
    Customer& guest = AwaitOrderAt("Table1");
    Tap("Table1");
    PlayPuzzle(false);
    EXPECT_TRUE(At<MinigameLauncher>("Turn").ActionIsFinished());

    Await("the next order", [&] { return guest.order->active; });
    // The new round is filled with Tea by hand, so it needs no game and can fail only through
    // something left over from the lost one.
    guest.order->Populate({"Tea"});
    Work({"Tea", "Table1"});
    EXPECT_TRUE(guest.order->success);
}

TEST_F(OrderTest, EachRoundOfARenewedOrderIsJudgedByItself) {
    changes = R"("Table1": {"OrderTargetTable": {"paymentType": "Auto", "cleanable": false}})";
    Open("ORDER | Baker | Tea Bun | Table1(rnw=3)");
    const std::shared_ptr<Order> order = AwaitOrderAt("Table1").order;
    int fullOrders = 0;
    M::EM()->BonusEarned.Subscribe(&listener, [&](BonusType type, auto, auto) {
        fullOrders += type == BonusType::FullOrder;
    });
    // The numbers are running totals of FullOrder bonuses: the first round earns one, the second
    // is split over two trays and adds none, and the third brings the total to 2.
    const std::pair<std::vector<const char*>, int> rounds[] = {{{"Tea Bun"}, 1}, {{"Tea", "Bun"}, 1}, {{"Tea Bun"}, 2}};
    for (const auto& [trays, bonuses] : rounds) {
        Await("the next round", [&] { return order->active; });
        for (const char* tray : trays) {
            Carry(tray);
            Work({"Table1"});
        }
        EXPECT_TRUE(order->success);
        EXPECT_EQ(fullOrders, bonuses);
    }
}
