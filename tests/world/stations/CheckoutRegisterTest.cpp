/*
 * Checks the till: who pays on a visit, which combo bonuses follow, and what the register does to
 * its scene and its clerk meanwhile. LineUpThree brings the kitchen to the moment before paying
 * and subscribes the listeners only then, so payments and combos record nothing of the way there.
 * The things and changes strings describe the scene and have to be filled before Open.
 */
#include "core/config/MainConfig.h"
#include "support/KitchenTest.h"
#include "world/actors/Actor.h"
#include "world/customers/Customer.h"
#include "world/stations/CheckoutRegister.h"

using testing::ElementsAre;
using testing::IsEmpty;

class CheckoutRegisterTest : public KitchenTest {
protected:
    static CheckoutRegister& Till() { return Part<CheckoutRegister>("Till"); }

    // Two stand in the lines, and the third behind them.
    void LineUpThree() {
        things += R"({"name": "Table3", "from": "Places/Table1", "position": [2.5, 0.6, 0.6]},
                     {"name": "Behind", "from": "Places/Waiting", "position": [-4.5, -2.8]})";
        changes += R"("Payer1": {"CheckoutTarget": {"queueTargets": ["Behind"]}})";
        Open("ORDER | Baker | Tea | Table1\nORDER | Painter | Tea | Table2\nORDER | Fisher | Tea | Table3");
        for (const char* table : {"Table1", "Table2", "Table3"}) AwaitOrderAt(table);
        Carry("Tea Tea Tea");
        Work({"Table1", "Table2", "Table3"});
        StepSeconds(10);
        // Only the guests in the two lines count as ready to pay; the one at Behind must not be
        // among them yet.
        ASSERT_EQ(Till().GetCustomersToCheckout().size(), 2u);

        M::EM()->CustomerPaid.Subscribe(&listener, [&] { ++payments; });
        M::EM()->BonusEarned.Subscribe(&listener, [&](BonusType type, int, int score) {
            if (type == BonusType::Combo) combos.push_back(score);
        });
    }

    int payments = 0;
    std::vector<int> combos;
};

TEST_F(CheckoutRegisterTest, OneVisitTakesAllAlsoWhoMovesUpMeanwhile) {
    LineUpThree();
    Work({"Payer2"});  // a tap on a guest means the till
    EXPECT_EQ(payments, 3);
    // Three payments in one visit bring two bonuses, 10 and then 20.
    EXPECT_THAT(combos, ElementsAre(10, 20));

    Work({"Till"});
    EXPECT_EQ(payments, 3);
}

TEST_F(CheckoutRegisterTest, WithoutCombosOnlyTheTappedGuestPaysAndNobodyWhoHasLeft) {
    LineUpThree();
    MainManager::Config->disallowCombo = true;
    const Ref<Customer> second = Till().GetCustomersToCheckout().back();
    Work({"Payer2", "Tea"});  // the tea is lined up before she gets to the till
    EXPECT_EQ(payments, 1);
    EXPECT_TRUE(second->paid);

    Await("the third", [] { return !Till().GetCustomersToCheckout().empty(); });
    StepSeconds(3);
    // Kept by value, so the loop below still knows every guest who was waiting, even if the
    // register's own list has changed by then.
    const auto waiting = Till().GetCustomersToCheckout();
    Tap("Till");
    // Stops in the middle of the visit: one guest has paid, and whoever has not leaves now. The
    // count must still be 2 when the visit is over.
    Await("a payment", [&] { return payments == 2; });
    for (Customer* guest : waiting)
        if (!guest->paid) guest->InstantLeave();
    Work({});
    EXPECT_EQ(payments, 2);
    EXPECT_THAT(combos, IsEmpty());
}

TEST_F(CheckoutRegisterTest, HoldsTheDoorOpenWhileSomebodyLeaves) {
    things = R"({"name": "Ajar", "active": false})";
    changes = R"("Till": {"CheckoutRegister": {"changeStatesOnlyForGlobalDespawn": true,
                 "statesWhenGoingToDespawn": [{"sceneObject": "Ajar", "state": true}]}})";
    Open("ORDER | Baker | Tea | Table1");
    // The Ref turns empty once the guest is gone, which is what the wait for the exit relies on.
    const Ref<Customer> guest = &AwaitOrderAt("Table1");
    guest->PerformAction(CustomerAction::Leave);
    Step();
    EXPECT_TRUE(At("Ajar").IsActiveSelf());
    Await("the exit", [&] { return !guest; });
    EXPECT_FALSE(At("Ajar").IsActiveSelf());
}

TEST_F(CheckoutRegisterTest, ItsClerkWorksAlongAndDozesOffAfterwards) {
    // The comma at the end is needed, because LineUpThree appends its entry for Payer1 to the same
    // string.
    changes = R"("Till": {"Skeleton": {"rig": "Rigs/WrenS"}, "Actor": {"skeletons": {"Default": "Rigs/WrenS"}},
                          "CheckoutRegister": {"animate": true}},)";
    LineUpThree();
    const Actor& clerk = At<Actor>("Till");
    Tap("Till");
    // Awaited one after the other, so the three animations have to come in this order.
    for (const char* animation : {"work", "idle", "sleep"})
        Await(animation, [&] { return clerk.GetCurrentAnimationName() == animation; });
    EXPECT_EQ(payments, 3);
}
