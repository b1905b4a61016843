/*
 * Guests sent to tables that name the station Bell as their terminal place no order until Bell is
 * worked. LetTwoWait brings both tests to the same point, with two guests present, the bubble at
 * Bell showing and no active order; one test then visits Bell and the other lets the time run out.
 */
#include "presentation/bubbles/BubbleSpeaker.h"
#include "support/KitchenTest.h"
#include "world/customers/Customer.h"
#include "world/orders/OrderManager.h"
#include "world/stations/OrderTerminal.h"

class OrderTerminalTest : public KitchenTest {
protected:
    void LetTwoWait() {
        Add("Bell", "Station", R"("OrderTerminal": {})");
        changes =
            R"("Table1": {"OrderTargetTable": {"terminal": "Bell"}}, "Table2": {"OrderTargetTable": {"terminal": "Bell"}})";
        Open("ORDER | Baker | Tea | Table1 | 4\nORDER | Painter | Tea | Table2");
        Work({"Bell"});
        EXPECT_TRUE(Refused("Bell"));
        Await("the bell", [] { return Rings(); });
        StepSeconds(10);
        ASSERT_EQ(M::OM()->GetActiveOrders().size(), 0u);
    }

    static bool Rings() { return At<BubbleSpeaker>("Bell").bubble; }
};

TEST_F(OrderTerminalTest, AVisitLetsAllWhoStillWaitOrder) {
    LetTwoWait();
    M::OM()->customers.front()->InstantLeave();
    Work({"Bell"});
    StepSeconds(1);
    // One of the two has just left, so the visit yields a single order.
    EXPECT_EQ(M::OM()->GetActiveOrders().size(), 1u);
    EXPECT_FALSE(Rings());
}

TEST_F(OrderTerminalTest, AllLeaveWhenNobodyComes) {
    LetTwoWait();
    // Together the steps bracket the limit: both guests are still there after 9.5 seconds and gone
    // after 11.
    StepSeconds(9.5);
    EXPECT_EQ(M::OM()->customers.size(), 2u);
    StepSeconds(1.5);
    EXPECT_EQ(M::OM()->customers.size(), 0u);
    EXPECT_FALSE(Rings());
}
