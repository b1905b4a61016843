/*
 * Checks who gets a place next when several guests want one. The tests fill the tables and the
 * waiting places through rows, then free a place by serving, cleaning or sending someone away, and
 * compare who stands where. Line gives the whole queue as one string, with the table first and the
 * waiting places behind it. It is often read without a step in between, since guests take over
 * their new places at once, before they have walked there.
 */
#include "world/customers/GuestTest.h"

namespace {

using QueueTest = GuestTest;

constexpr auto THIRD_PLACE = R"({"name": "Waiting3", "from": "Places/Waiting", "position": [-8.6, -2]})";
// Chains the third waiting place behind the second. Without this link THIRD_PLACE adds a place
// that nobody is sent to.
constexpr auto LONGER_QUEUE = R"("Waiting2": {"QueueTarget": {"queueTargets": ["Waiting3"]}})";

// The places must exist in the scene, as the lookup is used unchecked. Tests that call it
// therefore add THIRD_PLACE, even where the queue ends before it.
std::string Line() {
    std::vector<std::string> names;
    for (const char* place : {"Table1", "Waiting1", "Waiting2", "Waiting3"}) {
        const Customer* const guest = Scenes::FindObject(place)->Get<CustomerTarget>()->customer;
        names.push_back(guest ? guest->genericName : "-");
    }
    return Join(names, " ");
}

TEST_F(QueueTest, TheLastIsPushedOutAndEverybodyMovesUp) {
    things = THIRD_PLACE;
    changes = LONGER_QUEUE;
    // Five guests for one table and three waiting places. The fifth takes the last place, and
    // Student, who held it, has to go.
    Open(R"(ORDER | Baker | Tea | Table1
            ORDER | Painter | Tea | Table1
            ORDER | Postie | Tea | Table1
            ORDER | Student | Tea | Table1
            ORDER | Tourist | Tea | Table1 | 1)");
    StepSeconds(2);
    EXPECT_EQ(Line(), "Baker Painter Postie Tourist");

    Serve("Tea", "Table1");
    AwaitPayer();
    // The guest is at the till and the table empty, but nobody may move up until it has been
    // cleaned.
    EXPECT_EQ(Line(), "- Painter Postie Tourist") << "the table is dirty";
    Work({"Table1"});
    EXPECT_EQ(Line(), "Painter Postie Tourist -");
}

TEST_F(QueueTest, AGroupWaitsForATableOfItsSizeAndIsCalledWhenTheLastHasLeftIt) {
    changes = R"("Table2": {"OrderTargetTable": {"cleanable": false}})";
    Open(R"(ORDER | Baker Child | Tea | TABLE
            ORDER | Painter Student | Tea | TABLE)");
    Serve("Tea", "Table2");
    Customer* const waiting = Holder("Waiting1");
    // Table1 seats one, so its call must leave the pair where it is.
    Place("Table1").CallCustomerFromQueue();
    AwaitPayer();
    // The follower still sits at the table while the guest pays, so being at the till does not
    // free it yet.
    EXPECT_EQ(Holder("Waiting1"), waiting);

    Work({"Till"});
    EXPECT_EQ(&AwaitOrderAt("Table2"), waiting);
    EXPECT_TRUE(waiting->followers[0]->actor->IsSitting());
}

TEST_F(QueueTest, WhoeverFitsIsCalledAndTheOthersCloseTheGap) {
    things = THIRD_PLACE;
    changes = Concat(LONGER_QUEUE, R"(, "Table1": {"OrderTargetTable": {"cleanable": false}})");
    Open(R"(ORDER | Baker | Tea | Table1
            ORDER | Fisher Child | Tea | Table2
            ORDER | Painter Tourist | Tea | TABLE
            ORDER | Postie | Tea | TABLE
            ORDER | Student Child | Tea | TABLE)");
    StepSeconds(8);
    EXPECT_EQ(Line(), "Baker Painter Postie Student");

    // Followers move up with their guest; less than one unit apart counts as beside.
    const auto isBesideTheirGuest = [](std::string_view place) {
        const Customer& guest = *Holder(place);
        return (guest.followers[0]->object->Position() - guest.object->Position()).XY().Length() < 1;
    };
    AwaitOrderAt("Table1").InstantLeave();
    // Postie stands behind the pair but fits the single table, so he is called past them and
    // Student closes the gap he leaves.
    EXPECT_EQ(Line(), "Postie Painter Student -") << "the pair finds no room at a table for one";
    StepSeconds(5);
    EXPECT_TRUE(isBesideTheirGuest("Waiting1") && isBesideTheirGuest("Waiting2"));

    Holder("Waiting1")->PerformAction(CustomerAction::ForcedLeave);
    EXPECT_EQ(Line(), "Postie Student - -") << "newcomers stand behind";
    AwaitOrderAt("Table2").InstantLeave();
    // The table is set clean by hand, so the queue has to be called explicitly as well.
    Place("Table2").SetDirty(false);
    Place("Table2").CallCustomerFromQueue();
    EXPECT_EQ(AwaitOrderAt("Table2").genericName, "Student");
    EXPECT_TRUE(Holder("Table2")->followers[0]->actor->IsSitting());
}

TEST_F(QueueTest, WhoWasSentToANamedPlaceWaitsForThatOne) {
    // Waiting3 is there for Line alone; the queue itself still ends at Waiting2.
    things = THIRD_PLACE;
    Open(R"(ORDER | Baker | Tea | Table1
            ORDER | Fisher | Tea | Table2
            ORDER | Painter | Tea | Table1
            ORDER | Postie | Tea | TABLE)");
    StepSeconds(8);
    EXPECT_EQ(Line(), "Baker Painter Postie -");
    AwaitOrderAt("Table2").InstantLeave();
    // Painter stands first but asked for Table1 by name, so the free Table2 goes to Postie, who
    // takes whichever table there is.
    EXPECT_EQ(Line(), "Baker Painter - -");
    EXPECT_EQ(AwaitOrderAt("Table2").genericName, "Postie");
    AwaitOrderAt("Table1").InstantLeave();
    EXPECT_EQ(AwaitOrderAt("Table1").genericName, "Painter");
}

TEST_F(QueueTest, ADirtyPlaceWithoutAQueueIsTakenAllTheSame) {
    // The place starts out dirty and has nowhere for guests to wait, so holding the group back
    // would leave them without a place to stand.
    things =
        R"({"name": "Nook", "from": "Places/Table1", "position": [3, 0.6, 0.6], "OrderTargetTable": {"dirtyOnInit": true}})";
    Open("ORDER | Baker Child | Tea | Nook");
    EXPECT_TRUE(AwaitOrderAt("Nook").followers[0]->actor->IsSitting()) << "though there is one chair";
}

TEST_F(QueueTest, AQueueThatLeadsBackToItselfIsCut) {
    changes = R"("Waiting2": {"QueueTarget": {"queueTargets": ["Waiting1"]}})";
    Open("ORDER | Baker | Tea | Table1");
    // Following the links would go round between the two waiting places without end. The link is
    // reported once and dropped, which makes Waiting2 the last.
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("leads back to \"Waiting1\"")));
    EXPECT_EQ(Place("Table1").GetLastQueueTarget(), &Part<QueueTarget>("Waiting2"));
}

TEST_F(QueueTest, ActionObjectsStopAtTheFirstThatMayNotSwitch) {
    // A guest who leaves unserved triggers the "Release" objects in turn: A switches, B may not on
    // a forced leave, and that stops C behind it too. Late belongs to the order and Mat to walking
    // in, so B does not hold them up.
    changes =
        R"("Table1": {"children": [{"name": "A"}, {"name": "B"}, {"name": "C"}, {"name": "Late"}, {"name": "Mat", "active": false}],
        "OrderTargetTable": {"onWalkInActions": [{"object": "Mat", "setAsActive": true}], "actionObjects": [
            {"object": "A", "actionType": "Release", "setAsActive": true},
            {"object": "B", "actionType": "Release", "setAsActive": true, "doOnForcedLeave": false},
            {"object": "C", "actionType": "Release", "setAsActive": true},
            {"object": "Late", "actionType": "Order", "setAsActive": true, "delay": 2}]}})";
    const auto shown = [] {
        std::string names;
        for (const char* name : {"A", "B", "C", "Late", "Mat"})
            if (At(Concat("Table1/", name)).IsActiveSelf()) names += name;
        return names;
    };
    Open("ORDER | Baker | Tea | Table1");
    // Mat alone is declared inactive, yet nothing is visible: what an action will switch on is
    // hidden from the start.
    EXPECT_EQ(shown(), "");
    AwaitOrderAt("Table1").SetSatisfaction(0);
    StepSeconds(1);
    EXPECT_EQ(shown(), "AMat");
    // 2.1 seconds after the order the delay of 2 is over, and Late appears although its guest has
    // been sent off.
    StepSeconds(1.1);
    EXPECT_EQ(shown(), "ALateMat");
}

}  // namespace
