#include "world/customers/GuestTest.h"

#include "data/balance/BalanceManager.h"
#include "level/timeline/Timeline.h"
#include "world/actors/ClickableActor.h"
#include "world/customers/StoryCustomer.h"

namespace {

using CustomerTest = GuestTest;

TEST_F(CustomerTest, HeartsAreCountedAndRefilled) {
    Open("ORDER | Baker | Tea | Table1");
    Customer& guest = AwaitOrderAt("Table1");
    StepSeconds(6);
    EXPECT_NEAR(guest.satisfaction, 3.4, .01);
    EXPECT_EQ(guest.Hearts(), 4);

    struct Case {
        float before;
        void (Customer::*gift)();
        float after;
    };
    for (const auto [before, gift, after] :
         {Case{2.3f, &Customer::RefillCurrentHeart, 3}, Case{2.3f, &Customer::AddHeartBeforeLast, 4},
          Case{4.5f, &Customer::AddHeart, 5}, Case{3, &Customer::RefillCurrentHeart, 3}}) {
        guest.SetSatisfaction(before);
        (guest.*gift)();
        EXPECT_EQ(guest.satisfaction, after) << before;
    }
    EXPECT_TRUE(guest.CurrentHeartIsFull());
    guest.SetSatisfaction(M::BM()->annoyedTreshold);
    Step();
    EXPECT_EQ(guest.actor->GetCurrentAnimationName(), "order_angry");
}

TEST_F(CustomerTest, WhoIsKeptWaitingAtTheTillLeavesWithTheWholeGroup) {
    Open("ORDER | Baker Child | Tea | Table2");
    Customer& guest = Serve("Tea", "Table2");
    AwaitPayer();
    guest.SetSatisfaction(1.01f);
    StepSeconds(1);
    EXPECT_THAT(guest.GetBubble()->GetSprites(), testing::ElementsAre(guest.PaymentPicture()));
    AwaitEverybodyGone();
    EXPECT_EQ(diary, "orders served consumes checkout timeout");
}

TEST_F(CustomerTest, AQueuedOrderIsAwaitedAtItsOwnPlace) {
    Open(R"(ORDER | Baker #b | Tea | Table1
            ORDER | #b | Bun | Table2 | 30)");
    Customer& guest = Serve("Tea", "Table1");
    Await("the wait", [&] { return guest.isWaitingForQueuedOrder; });
    StepSeconds(3);
    EXPECT_EQ(Holder("Table2"), &guest);
    EXPECT_TRUE(guest.actor->IsSitting() && !guest.GetBubble());
    EXPECT_FALSE(Place("Table1").IsReserved());

    Serve("Bun", "Table2");
    PayAtTheTill();
    AwaitEverybodyGone();
    EXPECT_EQ(diary, "orders served consumes orders served consumes checkout pays");
}

TEST_F(CustomerTest, ARenewableGuestOrdersAgainEvenAfterATimeoutInTheQueue) {
    changes = R"("Table1": {"OrderTargetTable": {"paymentType": "Auto", "cleanable": false}})";
    Open(R"(ORDER | Baker | Tea | Table1
            ORDER | Painter | Bun | Table1(rnw=2))");
    AwaitOrderAt("Table1");
    const Ref<Customer> regular = Holder("Waiting1");
    regular->SetSatisfaction(0);
    StepSeconds(M::BM()->simpleServiceRenewDelay + 1);
    EXPECT_EQ(Holder("Waiting1"), regular);

    Serve("Tea", "Table1");
    Await("the next guest", [&] { return Holder("Table1") == regular; });
    diary.clear();
    Serve("Bun", "Table1");
    Serve("Bun", "Table1");
    AwaitEverybodyGone();
    EXPECT_EQ(diary, "orders served consumes pays orders served consumes pays");
}

TEST_F(CustomerTest, AGroupThatFindsNoWayIsPutAtItsTable) {
    changes = R"("Walkways": {"NodeGraph": {"walkways": {"island": [[12, 0], [16, 0]]}}})";
    things = R"({"name": "Remote", "from": "Places/Table2", "position": [14, 0.6, 0.6]})";
    Open("ORDER | Baker Child | Tea | Remote");
    AwaitOrderAt("Remote").SetSatisfaction(0);
    AwaitEverybodyGone();
}

TEST_F(CustomerTest, LeavingAtOnceTakesTheFollowersAlong) {
    Open("ORDER | Baker Child | Tea | Table2");
    AwaitOrderAt("Table2").InstantLeave();
    EXPECT_FALSE(Scenes::Find<Follower>());
    EXPECT_FALSE(Place("Table2").IsReserved());
    EXPECT_EQ(diary, "orders unserved");
}

TEST_F(CustomerTest, SomebodyOfTheStoryOrdersInPlaceAfterPlaceAndStays) {
    Open(R"(INIT_SC... | Bea | | Door
            ORDER | Bea | Tea | Table1
            ORDER | Bea | Bun | Table2 | 30)");
    Customer& bea = Serve("Tea", "Table1");
    Await("the end of her order", [&] { return !bea.orderTarget; });
    EXPECT_TRUE(bea.actor->IsSitting());

    EXPECT_EQ(&AwaitOrderAt("Table2"), &bea);
    EXPECT_NEAR(bea.satisfaction, 5, .01);
    EXPECT_FALSE(Place("Table1").IsReserved());
    StepSeconds(21);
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
    const auto isAt = [&](float x) { return std::abs(quill.object->Position().x - x) < .001f; };
    const double stay = M::BM()->simpleServiceRenewDelay;

    Await("the first stop", [&] { return isAt(3); });
    quill.OnClick();
    Await("home", [&] { return isAt(1); });
    StepSeconds(stay / 2);
    quill.OnClick();
    Await("the stop", [&] { return isAt(3); });
    StepSeconds(stay - .1);
    EXPECT_TRUE(isAt(3)) << "a tap at home must not cut this stay short";

    Await("the goal", [&] { return goals == 1; });
    quill.OnClick();
    StepSeconds(1);
    EXPECT_TRUE(isAt(5));
}

}  // namespace
