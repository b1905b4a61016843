/*
 * Plays scripted visits of guests in a yard and checks their hearts, walking, timeouts, queued and
 * renewable rows, and actors of the story. A test that needs another scene fills `changes` or
 * `things` before Open, then drives the level through Serve, Work and the Await helpers. What
 * happened on the way is compared with `diary`, which the fixture writes from events, so the words
 * in an expected string stand in the order of the events. Pointers and references to guests are
 * taken after Open and read between the steps of the same level.
 */
#include "world/customers/GuestTest.h"

#include "data/balance/BalanceManager.h"
#include "level/timeline/Timeline.h"
#include "world/actors/ClickableActor.h"
#include "world/customers/StoryCustomer.h"
#include "world/places/Chair.h"
#include "world/places/OrderTargetOccupiable.h"

namespace {

using CustomerTest = GuestTest;

TEST_F(CustomerTest, HeartsAreCountedAndRefilled) {
    Open("ORDER | Baker | Tea | Table1");
    Customer& guest = AwaitOrderAt("Table1");
    StepSeconds(6);
    EXPECT_NEAR(guest.satisfaction, 3.4, .01);
    // Hearts counts a begun heart as a whole one: 3.4 shows as 4.
    EXPECT_EQ(guest.Hearts(), 4);

    struct Case {
        float before;
        void (Customer::*gift)();
        float after;
    };
    // 2.3 is inside the third heart, so a refill gives 3 and AddHeartBeforeLast gives 4. A heart
    // on top of 4.5 stops at 5, and refilling a full 3 changes nothing. The results are whole
    // numbers, so they can be compared exactly.
    for (const auto [before, gift, after] :
         {Case{2.3f, &Customer::RefillCurrentHeart, 3}, Case{2.3f, &Customer::AddHeartBeforeLast, 4},
          Case{4.5f, &Customer::AddHeart, 5}, Case{3, &Customer::RefillCurrentHeart, 3}}) {
        guest.SetSatisfaction(before);
        (guest.*gift)();
        EXPECT_EQ(guest.satisfaction, after) << before;
    }
    // The last case left 3 behind, a whole number, which counts as a full heart. The order of the
    // cases matters here.
    EXPECT_TRUE(guest.CurrentHeartIsFull());
    // The threshold itself already counts as annoyed. The animation follows with the next step,
    // hence the Step before it is read.
    guest.SetSatisfaction(M::BM()->annoyedTreshold);
    Step();
    EXPECT_EQ(guest.actor->GetCurrentAnimationName(), "order_angry");
}

TEST_F(CustomerTest, TwoWhoComeAtOnceWalkApartAndHurryOnceTheyAreServed) {
    Open("ORDER | Baker | Tea | Table1\nORDER | Fisher | Tea | Table2");
    // Mean speed over a fifth of a second, for which it moves the level on by itself. It measures
    // the straight distance between two points, so a corner within that time would make the guest
    // look slower; at 2 units a second the distance is 0.4.
    const auto pace = [&](const Customer& guest) {
        const Vec3 before = guest.object->Position();
        StepSeconds(.2);
        return (guest.object->Position() - before).XY().Length() / .2f;
    };
    const std::vector<Customer*> guests = Scenes::FindAll<Customer>();
    ASSERT_EQ(guests.size(), 2);
    StepSeconds(.8);
    EXPECT_GT((guests[0]->object->Position() - guests[1]->object->Position()).XY().Length(), .5f);
    EXPECT_NEAR(pace(*guests[0]), 2, .1);

    const Ref<Customer> served = &Serve("Tea", "Table1");
    AwaitPayer();
    Work({"Till"});
    // The pace has to be taken on the way out, after paying. At this point the guest walks at 3
    // units a second, where arriving guests walk at 2.
    Await("the way out", [&] { return served->object->Position().x < -5.8f; });
    EXPECT_NEAR(pace(*served), 3, .1);
}

TEST_F(CustomerTest, WhoGivesWayStandsAndThenWalksOn) {
    Open("ORDER | Baker | Tea | Table1\nORDER | Fisher | Tea | Table2");
    std::vector<Customer*> guests = Scenes::FindAll<Customer>();
    ASSERT_EQ(guests.size(), 2);
    Await("both", [&] { return guests[0]->actor->IsWalking() && guests[1]->actor->IsWalking(); });
    // FindAll promises no order that would say who leads, so the guests are sorted with the
    // greater x first.
    std::ranges::sort(guests, std::greater(), [](const Customer* guest) { return guest->object->Position().x; });
    Customer &ahead = *guests[0], &behind = *guests[1];
    // The node the leader is heading for. Once its next node changes it has got there, and
    // freezing it just beyond makes the follower stop on this very node.
    const Node* const reached = ahead.GetNextNode();
    Await("the next step", [&] { return ahead.GetNextNode() != reached; });
    ahead.Freeze();
    Await("the one behind", [&] { return behind.Current() == reached; });
    // The follower has arrived but needs a moment to change from walking to standing.
    Step(2);
    EXPECT_EQ(behind.actor->GetCurrentAnimationName(), "ambient");
    ahead.Resume();
    Await("the way", [&] { return behind.actor->IsWalking(); });
    EXPECT_EQ(behind.actor->GetCurrentAnimationName(), "walk");
}

TEST_F(CustomerTest, TheSecondOfTwoCupsIsForgottenWithItsOrder) {
    // Tea gets an animation of its own, so that a leftover cup would show as "drink_cocoa" when
    // the bun is eaten.
    changes = R"("Tea": {"Item": {"consumeAnimation": "drink_cocoa"}})";
    Open("ORDER | Baker | Tea Tea & Bun | Table1");
    AwaitOrderAt("Table1");
    // Both cups are handed over in one visit to the table, although one guest can drink only one
    // at a time. The second order, the bun, must not find the other cup still pending.
    Work({"Tea", "Tea", "Table1"});
    EXPECT_EQ(Serve("Bun", "Table1").actor->GetCurrentAnimationName(), "eat");
}

TEST_F(CustomerTest, WhoIsKeptWaitingAtTheTillLeavesWithTheWholeGroup) {
    Open("ORDER | Baker Child | Tea | Table2");
    Customer& guest = Serve("Tea", "Table2");
    AwaitPayer();
    // A hair above one heart, so that the last heart is soon reached and the bubble can be checked
    // before the group gives up.
    guest.SetSatisfaction(1.01f);
    StepSeconds(1);
    EXPECT_THAT(guest.GetBubble()->GetSprites(), testing::ElementsAre(guest.PaymentPicture()));
    AwaitEverybodyGone();
    // The order had been served before the wait at the till, so the timeout brings neither
    // "unserved" nor "pays".
    EXPECT_EQ(diary, "orders served consumes checkout timeout");
}

TEST_F(CustomerTest, AQueuedOrderIsAwaitedAtItsOwnPlace) {
    // Both rows concern the same guest through "#b". The second comes later, so there is a gap in
    // which she has finished her tea and has no order yet.
    Open(R"(ORDER | Baker #b | Tea | Table1
            ORDER | #b | Bun | Table2 | 30)");
    Customer& guest = Serve("Tea", "Table1");
    Await("the wait", [&] { return guest.isWaitingForQueuedOrder; });
    StepSeconds(3);
    // She spends the gap at the place of the coming order, seated and without a bubble, and her
    // former table is free for others.
    EXPECT_EQ(Holder("Table2"), &guest);
    EXPECT_TRUE(guest.actor->IsSitting() && !guest.GetBubble());
    EXPECT_FALSE(Place("Table1").IsReserved());

    Serve("Bun", "Table2");
    PayAtTheTill();
    AwaitEverybodyGone();
    // Two orders, but one checkout at the very end.
    EXPECT_EQ(diary, "orders served consumes orders served consumes checkout pays");
}

TEST_F(CustomerTest, ARenewableGuestOrdersAgainEvenAfterATimeoutInTheQueue) {
    // Paying on the spot and a table that needs no cleaning let the next guest move up without
    // further work.
    changes = R"("Table1": {"OrderTargetTable": {"paymentType": "Auto", "cleanable": false}})";
    Open(R"(ORDER | Baker | Tea | Table1
            ORDER | Painter | Bun | Table1(rnw=2))");
    AwaitOrderAt("Table1");
    const Ref<Customer> regular = Holder("Waiting1");
    // Running out of hearts in the queue would send an ordinary guest away. This one must still
    // hold the same place when the renewal delay has passed.
    regular->SetSatisfaction(0);
    StepSeconds(M::BM()->simpleServiceRenewDelay + 1);
    EXPECT_EQ(Holder("Waiting1"), regular);

    Serve("Tea", "Table1");
    Await("the next guest", [&] { return Holder("Table1") == regular; });
    // Cleared once the regular holds the table but before the order is taken, so what follows
    // starts with "orders" and covers just the two rounds of rnw=2.
    diary.clear();
    Serve("Bun", "Table1");
    Serve("Bun", "Table1");
    AwaitEverybodyGone();
    EXPECT_EQ(diary, "orders served consumes pays orders served consumes pays");
}

TEST_F(CustomerTest, AGroupThatFindsNoWayIsPutAtItsTable) {
    // A walkway from x = 12 to 16 without a link to the others. The table at x = 14 joins it, so
    // no path leads there from the entrance.
    changes = R"("Walkways": {"NodeGraph": {"walkways": {"island": [[12, 0], [16, 0]]}}})";
    things = R"({"name": "Remote", "from": "Places/Table2", "position": [14, 0.6, 0.6]})";
    Open("ORDER | Baker Child | Tea | Remote");
    // That an order is awaited here at all shows that the group was put at the table. Its leaving
    // must then work without a way, too.
    AwaitOrderAt("Remote").SetSatisfaction(0);
    AwaitEverybodyGone();
}

TEST_F(CustomerTest, LeavingAtOnceTakesTheFollowersAlong) {
    Open("ORDER | Baker Child | Tea | Table2");
    AwaitOrderAt("Table2").InstantLeave();
    // Checked without a step in between: the followers and the reservation have to be gone when
    // InstantLeave returns.
    EXPECT_FALSE(Scenes::Find<Follower>());
    EXPECT_FALSE(Place("Table2").IsReserved());
    EXPECT_EQ(diary, "orders unserved");
}

TEST_F(CustomerTest, SomebodyOfTheStoryOrdersInPlaceAfterPlaceAndStays) {
    Open(R"(INIT_SC... | Bea | | Door
            ORDER | Bea | Tea | Table1
            ORDER | Bea | Bun | Table2 | 30)");
    Customer& bea = Serve("Tea", "Table1");
    // For a guest of the story the end of an order shows in the cleared orderTarget; she does not
    // leave but stays on her chair.
    Await("the end of her order", [&] { return !bea.orderTarget; });
    EXPECT_TRUE(bea.actor->IsSitting());

    EXPECT_EQ(&AwaitOrderAt("Table2"), &bea);
    // A new order starts with full hearts, whatever the last one cost her.
    EXPECT_NEAR(bea.satisfaction, 5, .01);
    EXPECT_FALSE(Place("Table1").IsReserved());
    StepSeconds(21);
    // Orders of the story leave no "orders", "checkout" or "pays" in the diary. The second one
    // runs out of time within the 21 seconds, which ends the order but not her stay.
    EXPECT_EQ(diary, "served consumes unserved");
    EXPECT_TRUE(!bea.orderTarget && !bea.GetBubble() && bea.actor->IsSitting());
}

TEST_F(CustomerTest, ATapSendsAClickableActorHomeUntilTheGoalIsReached) {
    things =
        R"({"name": "Home", "position": [1, 0], "PathTarget": {}}, {"name": "Stop", "position": [3, 0], "PathTarget": {}},
                {"name": "Goal", "position": [5, 0], "PathTarget": {}})";
    Open(R"(INIT_SC... | Quill | | Home
            CLICKABLE_ACTOR... | Quill | | Home
            TRY_REACH_TARGET... | Quill | | Stop Goal)");
    auto& quill = *Ref<ClickableActor>(Scenes::Find<ClickableActor>());
    int goals = 0;
    M::EM()->ClickableActorReachedTarget.Subscribe(&listener, [&] { ++goals; });
    // Positions come from adding up steps, so a small tolerance stands in for equality.
    const auto isAt = [&](float x) { return std::abs(quill.object->Position().x - x) < .001f; };
    const double stay = M::BM()->simpleServiceRenewDelay;

    Await("the first stop", [&] { return isAt(3); });
    quill.OnClick();
    Await("home", [&] { return isAt(1); });
    StepSeconds(stay / 2);
    quill.OnClick();
    Await("the stop", [&] { return isAt(3); });
    // A tenth of a second less than a full stay counted from this arrival. A clock still running
    // from the tap at home would have sent him on by now.
    StepSeconds(stay - .1);
    EXPECT_TRUE(isAt(3)) << "a tap at home must not cut this stay short";

    Await("the goal", [&] { return goals == 1; });
    // After the goal has been counted a tap has no effect, so he is still at x = 5 a second later.
    quill.OnClick();
    StepSeconds(1);
    EXPECT_TRUE(isAt(5));
}

TEST_F(CustomerTest, ARenewableGuestPaysForEveryRoundAndOrdersAtHerTable) {
    // Without cleaning the second round can begin at the same table straight after the payment.
    changes = R"("Table2": {"OrderTargetTable": {"cleanable": false}})";
    Open("ORDER | Baker Child | Tea | Table2(rnw=2)");
    for (int round = 0; round < 2; ++round) {
        const Customer& guest = Serve("Tea", "Table2");
        EXPECT_EQ(guest.actor->GetCurrentAnimationName(), "drink") << round;
        // The follower keeps the chair through both rounds, although the guest goes to the till in
        // between.
        EXPECT_TRUE(guest.followers[0]->actor->IsSitting());
        PayAtTheTill();
    }
    AwaitEverybodyGone();
    EXPECT_EQ(diary, "orders served consumes checkout pays orders served consumes checkout pays");
}

TEST_F(CustomerTest, AGuestWhoOutlastsTheScriptIsNoLongerRenewed) {
    changes = R"("Table1": {"OrderTargetTable": {"satisfactionMode": "Freeze"}})";
    Open("ORDER | Baker | Tea | Table1(rnw=2)");
    Customer& guest = AwaitOrderAt("Table1");
    // The rows, and with them the renewals, belong to the timeline. With it gone the guest has to
    // answer IsRenewable without it and still be able to leave.
    M::LM()->currentTimeline->Destroy();
    Step();
    EXPECT_FALSE(guest.IsRenewable());
    guest.PerformAction(CustomerAction::Leave);
    AwaitEverybodyGone();
}

TEST_F(CustomerTest, WhereHeartsRestNoVisitSetsThemDraining) {
    changes = R"("Table1": {"OrderTargetTable": {"satisfactionMode": "Freeze"}})";
    Open("ORDER | Baker | Tea Bun | Table1");
    const Customer& guest = AwaitOrderAt("Table1");
    // The first visit brings nothing and the second only one of the two items, so the order stays
    // open. Neither may set the frozen hearts going, hence the exact 4 two seconds later.
    Work({"Table1", "Tea", "Table1"});
    StepSeconds(2);
    EXPECT_EQ(guest.satisfaction, 4);
}

TEST_F(CustomerTest, ARowThatIsPlayedOnTheWayToTheTableSeatsNobodyEarly) {
    changes = R"("Table2": {"OrderTargetTable": {"cleanable": false}})";
    // Painter occupies Table2, so Baker has to queue for her second order. Its row lies so far
    // ahead that it does not play by itself during the test.
    Open(R"(ORDER | Painter | Tea | Table2
            ORDER | Baker #b | Tea | Table1
            ORDER | #b | Bun | Table2 | 300)");
    Customer& guest = Serve("Tea", "Table1");
    Await("the wait in the queue", [&] { return guest.isWaitingForQueuedOrder; });
    // Frees the table, and after five steps the guest is on her way to it. Marking the row as
    // played and asking for it right then reproduces the moment in which she could be seated far
    // from her chair.
    Holder("Table2")->InstantLeave();
    Step(5);
    M::LM()->currentTimeline->customerQueuedOrderPlayed[guest.timelineId] = 1;
    guest.CheckForQueuedOrder();
    EXPECT_FALSE(guest.actor->IsSitting());

    EXPECT_EQ(&AwaitOrderAt("Table2"), &guest);
    EXPECT_TRUE(guest.actor->IsSitting() && guest.order->ContainsItemName("Bun"));
}

TEST_F(CustomerTest, WhoIsSentAwayFromAMealLeavesNoDishBehind) {
    Open("ORDER | Baker | Tea | Table1");
    Customer& guest = Serve("Tea", "Table1");
    const SpriteRenderer& dish = *Part<OrderTargetOccupiable>("Table1").chairs[0]->dishRenderer;
    ASSERT_TRUE(dish.IsEnabled());
    // The dish must be gone as soon as the guest is told to go, before another step.
    guest.PerformAction(CustomerAction::ForcedLeave);
    EXPECT_FALSE(dish.IsEnabled());
}

TEST_F(CustomerTest, WhoStormsOffIsLostAlsoWhereOthersPayAtOnce) {
    changes = R"("Table1": {"OrderTargetTable": {"paymentType": "Auto"}})";
    Open("ORDER | Baker | Tea | Table1");
    int lost = 0;
    // Counts the changes to zero hearts. The subscription stays in force through the second Open,
    // so the second part counts on from the first.
    M::EM()->CustomerHeartsChange.Subscribe(&listener, [&](Customer*, int hearts) { lost += hearts == 0; });
    Serve("Tea", "Table1");
    AwaitEverybodyGone();
    EXPECT_EQ(lost, 0);

    Open("ORDER | Baker | Tea | Table1");
    AwaitOrderAt("Table1").SetSatisfaction(0);
    AwaitEverybodyGone();
    EXPECT_EQ(lost, 1);
}

TEST_F(CustomerTest, SomebodyOfTheStoryOnARenewableRowThinksAgainAlsoWhenNotServed) {
    // Only a "StoryCustomerRelease" brings out the card, so it proves that the release for guests
    // of the story ran although the order was not served.
    changes = R"("Table1": {"children": [{"name": "Card"}], "OrderTargetTable": {"renewableThinking": true,
        "actionObjects": [{"object": "Card", "actionType": "StoryCustomerRelease", "setAsActive": true}]}})";
    Open("INIT_SC... | Bea | | Door\n ORDER | Bea | Tea | Table1(rnw=2)");
    Customer& bea = AwaitOrderAt("Table1");
    bea.SetSatisfaction(0);
    Await("her second thoughts", [&] { return bea.CurrentAction() == CustomerAction::Think && bea.GetBubble(); });
    EXPECT_TRUE(At("Card").IsActiveSelf());

    // The failed round does not use up a renewal: two more servings are still to be had from
    // rnw=2, as the diary confirms.
    Serve("Tea", "Table1");
    Serve("Tea", "Table1");
    Await("the end of her orders", [&] { return !bea.orderTarget; });
    EXPECT_EQ(diary, "unserved served consumes served consumes");
}

}  // namespace
