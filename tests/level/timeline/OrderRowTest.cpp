/*
 * Plays ORDER rows and their relatives through a running script and checks who comes, where they
 * sit, what they ask for and when they leave. A test writes the rows, starts them with Open() or
 * Start(), waits for a guest or a row, and serves by working stations and tables. Open() puts one
 * event ahead of the written rows, so the first of these has index 1; with Start() the rows bring
 * their own INIT_PC and count from 0.
 */
#include "engine/skeletons/Skeleton.h"
#include "level/timeline/ScriptTest.h"
#include "level/timeline/rows/TimelineEventORDER.h"
#include "world/actors/Actor.h"
#include "world/customers/Follower.h"
#include "world/customers/StoryCustomer.h"
#include "world/items/Item.h"
#include "world/orders/Order.h"
#include "world/places/OrderTarget.h"

class OrderRowTest : public ScriptTest {
protected:
    // Compares the whole text of the order, because a guest may have several in turn and the one
    // found at the place can still be the one before.
    Customer& AwaitWish(std::string_view place, std::string_view items) {
        Await(Concat(items, " at ", place),
              [&] { return AwaitOrderAt(place).order->ToString() == Concat("ORDER: ", items); });
        return AwaitOrderAt(place);
    }
};

TEST_F(OrderRowTest, ChoosesTheFreeCleanTableOfTheGroupsSize) {
    Open("ORDER | Baker | Tea | TABLE | 1000");
    // The delay of 1000 keeps the row's own guest away, so the tables stay free while the row is
    // asked directly.
    auto& row = dynamic_cast<TimelineEventORDER&>(*Script().AllEvents()[1]);
    OrderTarget &single = Part<OrderTarget>("Table1"), &pair = Part<OrderTarget>("Table2");
    EXPECT_EQ(row.GetOrderTarget("TABLE", 1), &single);
    EXPECT_EQ(row.GetOrderTarget("TABLE", 2), &pair);
    EXPECT_EQ(row.GetOrderTarget("TABLE", 3), nullptr);
    EXPECT_EQ(row.GetOrderTarget("SOFA", 1), nullptr);

    single.SetDirty(true);
    // A clean table of the wrong size goes before a dirty one that fits. Once both are dirty, size
    // decides again and the single table is back.
    EXPECT_EQ(row.GetOrderTarget("TABLE", 1), &pair);
    pair.SetDirty(true);
    EXPECT_EQ(row.GetOrderTarget("TABLE", 1), &single) << "when all are dirty, one of them has to do";

    single.locked = true;
    EXPECT_EQ(row.GetOrderTarget("TABLE", 1), &pair);
    // The lock counts only when a table is chosen by category; a table asked for by its own name
    // is given although it is locked and dirty.
    EXPECT_EQ(row.GetOrderTarget(single.object->name, 1), &single);
}

TEST_F(OrderRowTest, AGuestTakesALargerTableBeforeQueueing) {
    Open("ORDER | Baker | Tea | TABLE\nORDER | Painter | Bun | TABLE");
    // Baker takes the single table, so Painter, also alone, gets the one for two rather than a
    // place in the queue.
    EXPECT_EQ(AwaitOrderAt("Table1").genericName, "Baker");
    EXPECT_EQ(AwaitOrderAt("Table2").genericName, "Painter");
}

TEST_F(OrderRowTest, WhoeverARowBringsIsLoaded) {
    // The rows name old_friend, which is no object but a word in Baker's line of this table, and
    // Baker has to come for it. Painter has no line here and must be loaded all the same.
    WriteTable("yard/Customers", "#object | #satisfactionDropSpeed | #thinkingTime | #1\nBaker | | 1 | old_friend");
    Open("ORDERTABLE | old_friend | Tea\nORDERTABLE | Painter | Tea | TABLE");
    EXPECT_EQ(AwaitOrderAt("Table1").genericName, "Baker");
    EXPECT_EQ(AwaitOrderAt("Table2").genericName, "Painter");
}

TEST_F(OrderRowTest, EachCategoryFindsItsKindOfPlace) {
    things = R"({"name": "Fairground", "from": "Fairground"})";
    Open("ORDER | Baker | Tea | TABLE | 1000");
    auto& row = dynamic_cast<TimelineEventORDER&>(*Script().AllEvents()[1]);
    const std::pair<const char*, const char*> PLACES[] = {{"CLOTHES", "Cubicle"}, {"HOTEL", "Bedroom"},
                                                          {"BOAT", "Boat"},       {"SIMPLE_SERVICE", "Scales"},
                                                          {"CASH", "Payer1"},     {"BEACH", "Rack"}};
    // The category is added to the message, since a failed comparison of two addresses would not
    // tell which one was looked up.
    for (const auto& [category, place] : PLACES)
        EXPECT_EQ(row.GetOrderTarget(category, 1), &Part<OrderTarget>(place)) << category;
}

TEST_F(OrderRowTest, AQuickServicePassesOverAnEmptyPlaceThatIsKeptForAnother) {
    things = R"({"name": "Scales", "from": "Places/Service", "position": [2, -2.4, -2.4]},
                {"name": "Stall", "from": "Places/Service", "position": [5, -2.4, -2.4]})";
    Open("SIMPLE_SERVICE | Baker | Tea | SIMPLE_SERVICE | 1");
    // Set while the row's delay of 1 still runs. The guest wants Tea, so Scales with Bun as its
    // key is passed over, though it is empty, and Stall is taken.
    Part<OrderTarget>("Scales").key = &Part<Item>("Bun");
    AwaitRow(1);
    EXPECT_TRUE(Part<OrderTarget>("Stall").customer);
}

TEST_F(OrderRowTest, TheLastOfAFullQueueMakesRoom) {
    // With Table2 gone Baker has the only table, and Painter and Fisher fill both waiting places.
    // When Child comes, Fisher leaves as the last in line: three guests remain, Painter keeps the
    // front and Child gets Waiting2.
    changes = R"("Table2": {"active": false})";
    Open(R"(
        ORDER | Baker   | Tea | TABLE
        ORDER | Painter | Tea | TABLE | 1
        ORDER | Fisher  | Tea | TABLE | 1
        ORDER | Child   | Tea | TABLE | 3)");
    AwaitRow(4);
    Await("one to be gone", [] { return Scenes::FindAll<Customer>().size() == 3; });
    EXPECT_EQ(Part<QueueTarget>("Waiting1").customer->genericName, "Painter");
    EXPECT_EQ(Part<QueueTarget>("Waiting2").customer->genericName, "Child");
}

TEST_F(OrderRowTest, AStoryCharacterIsMadeOnlyOnce) {
    Open("INIT_SC | Bea | | Table1\nINIT_SC | Bea | | Table2");
    AwaitRow(2);
    // The second INIT_SC must leave the first component as it is and only report an error.
    EXPECT_EQ(At("Bea").GetAll<StoryCustomer>().size(), 1u);
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("story customer already")));
}

TEST_F(OrderRowTest, OrdersFollowEachOtherAtTheGuestsOwnTable) {
    // The & parts one order from the next, while items side by side belong to one order. The line
    // without a keyword adds another order to the row above it.
    Open("ORDER | Baker | Tea & Bun Bun | TABLE\n | | Tea");
    for (const auto& [items, station] : {std::pair{"Tea", "Tea"}, {"Bun Bun", "Bun"}, {"Tea", "Tea"}}) {
        // Taps the station once for each item still missing: once for Tea, twice for Bun Bun.
        for (int i = std::ssize(AwaitWish("Table1", items).order->itemsLeft); i > 0; --i) Tap(station);
        Work({"Table1"});
    }
    AwaitPayer();
}

TEST_F(OrderRowTest, AQueuedOrderWaitsForItsRow) {
    Start(R"(
        INIT_PC | Mara
        ORDER   | Baker #b | Tea & Tea | Table1
        ORDER   | #b       | Tea Tea   | | | | | diff(h)
        ORDER   | #b       | Bun       | | 70
        ORDER   | #b       | Tea       | | 3600)");
    for (int i = 0; i < 2; ++i) {
        AwaitWish("Table1", "Tea");
        Work({"Tea", "Table1"});
    }
    const Ref<Customer> guest = Part<OrderTarget>("Table1").customer;
    Await("the pause", [&] { return guest->isWaitingForQueuedOrder; });
    // The guest has had both teas and now waits for the next row with the id b. The index stays at
    // the guest's own row while the delay of 70 runs.
    EXPECT_EQ(Script().currentEventIndex, 1);

    AwaitWish("Table1", "Bun");
    // The row marked diff(h) was passed over, so Tea Tea is never asked for, but it keeps its
    // place in the count: Bun is index 3.
    EXPECT_EQ(Script().currentEventIndex, 3);
    Work({"Bun", "Table1"});
    Await("the second pause", [&] { return guest->isWaitingForQueuedOrder; });
}

TEST_F(OrderRowTest, AGuestCanGoOnToTheOrdersOfAnotherRow) {
    Open("ORDER | Baker | Tea | Table1\nORDER | Baker | Bun & Tea | TABLE | 3600");
    Customer& guest = AwaitOrderAt("Table1");
    // Called directly, as the row's own delay of 3600 would never pass here. The seated guest
    // drops the unserved Tea and takes up Bun and Tea at the same table, although the row asks for
    // any TABLE.
    dynamic_cast<TimelineEventORDER&>(*Script().AllEvents()[2]).PlayFromQueue(guest);
    for (const char* item : {"Bun", "Tea"}) {
        EXPECT_EQ(&AwaitWish("Table1", item), &guest);
        Work({item, "Table1"});
    }
    AwaitPayer();
}

TEST_F(OrderRowTest, AGuestWhoseRowNeverComesDoesNotHoldTheEnd) {
    // The guest's next row stands behind ENDLEVEL and is never reached, so waiting for it must not
    // keep the result away.
    Start("INIT_PC | Mara\nORDER | Baker #b | Tea | Table1\nENDLEVEL\nORDER | #b | Bun");
    AwaitOrderAt("Table1");
    Work({"Tea", "Table1"});
    AwaitResult();
}

TEST_F(OrderRowTest, ARenewableGuestOrdersAgainUpToTheLimit) {
    // Payment is automatic, so that nothing but the orders themselves has to be served between the
    // rounds.
    changes = R"("Table1": {"OrderTargetTable": {"paymentType": "Auto"}})";
    Open("ORDER | Baker | Tea | Table1(rnw=2)");
    const Ref<Customer> guest = &AwaitOrderAt("Table1");
    const auto row = guest->orderEvent;
    Work({"Tea", "Table1"});
    // With rnw=2 there are two orders in all: after the first one more is due, after the second
    // none, and the guest leaves.
    EXPECT_TRUE(row->Renewable());
    EXPECT_EQ(&AwaitOrderAt("Table1"), guest);
    Work({"Tea", "Table1"});
    EXPECT_FALSE(row->Renewable());
    Await("the guest to leave", [&] { return !guest; });
}

TEST_F(OrderRowTest, AFactoryReplacesItsGuestUntilEnoughWereServed) {
    changes = R"("Table1": {"OrderTargetTable": {"paymentType": "Auto", "cleanable": false}})";
    Open("ORDER | Baker | Tea | Table1(fac=1)");
    const Ref<Customer> first = &AwaitOrderAt("Table1");
    // A guest who leaves without satisfaction does not count towards fac=1, so another one comes.
    // That one is served, the limit is reached, and 40 seconds later nobody has followed.
    first->SetSatisfaction(0);
    Await("the first to leave", [&] { return !first; });
    AwaitOrderAt("Table1");
    Work({"Tea", "Table1"});
    StepSeconds(40);
    EXPECT_TRUE(Scenes::FindAll<Customer>().empty());
}

TEST_F(OrderRowTest, ActorsOnTheStageBecomeGuestsAndAStoryCharacterStays) {
    Open(R"(
        SPAWN   | Baker Child | | Spawn_Odo
        ORDER   | Baker Child | Tea | Table2
        INIT_SC | Bea | | Table1
        ORDER   | Bea | Tea | Table1
        ORDER   | Bea | Bun | Table1 | 40)");
    // The spawned pair is taken over as it stands: Baker becomes the guest and Child the follower,
    // both under their old names.
    const Customer& baker = AwaitOrderAt("Table2");
    EXPECT_EQ(baker.object->name, "Baker");
    EXPECT_EQ(baker.followers.at(0)->object->name, "Child");

    const Customer& bea = AwaitWish("Table1", "Tea");
    Work({"Tea", "Table1"});
    // The second order has a delay of 40, and Bea must still be the same customer when it comes.
    EXPECT_EQ(&AwaitWish("Table1", "Bun"), &bea);
    EXPECT_THAT(DebugManager::warningLog, testing::Not(testing::Contains(testing::HasSubstr("Level design issue"))));
}

TEST_F(OrderRowTest, NobodyIsCalledAwayFromTheirWorkOrTheirGroup) {
    Open(R"(
        SPAWN | Child | | Spawn_Odo
        ORDER | Baker Child | Tea | Table2
        ORDER | Child | Tea | Table1
        ORDER | Mara  | Tea | Table1
        ORDER | Mara  | Tea | Table1 | 1000)");
    const Customer& baker = AwaitOrderAt("Table2");
    // The spawned Child already follows Baker, so this row has to bring another one and leave the
    // group whole.
    EXPECT_EQ(AwaitOrderAt("Table1").genericName, "Child");
    AwaitRow(4);
    EXPECT_TRUE(baker.followers.at(0));
    // Skipping also runs the last row, which was still waiting out its 1000. Mara is the main
    // operative and must not be made a guest by it.
    Script().Skip();
    EXPECT_TRUE(M::LM()->GetMainOperative());
}

TEST_F(OrderRowTest, GuestsOfOneKindDressApart) {
    Open("ORDER | Baker Baker | Tea | Table2\nORDER | Baker | Tea | Table1");
    const Customer &pair = AwaitOrderAt("Table2"), &single = AwaitOrderAt("Table1");
    // A set keeps equal skins once, so three entries mean that the guest, the follower and the
    // single guest all differ.
    std::set<std::string> looks;
    for (const Object* guest : {pair.object, pair.followers.at(0)->object, single.object})
        looks.insert(guest->Get<Actor>()->skeletonAnimation->GetSkin());
    EXPECT_EQ(looks.size(), 3u);
}

TEST_F(OrderRowTest, WhoHasAnIdIsKnownByTheirLook) {
    // An id ties a guest to a fixed look, so both keep the default skin even while they are in the
    // room together.
    Open("ORDER | Baker #ann | Tea | Table2\nORDER | Baker #tom | Tea | Table1");
    for (const char* table : {"Table2", "Table1"})
        EXPECT_EQ(AwaitOrderAt(table).object->Get<Actor>()->skeletonAnimation->GetSkin(), "default");
}

TEST_F(OrderRowTest, SkippedItsGuestsHaveComeAndGone) {
    Open("SPAWN... | Painter | | Spawn_Odo\nORDER | Baker Child | Tea | Table2\nORDER | Painter | Tea | Table1 | 100");
    const auto row = AwaitOrderAt("Table2").orderEvent;
    Script().Skip();
    EXPECT_TRUE(Scenes::FindAll<Customer>().empty());
    EXPECT_TRUE(Scenes::FindAll<Follower>().empty());
    EXPECT_FALSE(Scenes::FindObject("Painter"));

    Script().Destroy();
    // The row is asked after its script was destroyed, and must answer no without needing it.
    EXPECT_FALSE(row->Renewable());
}
