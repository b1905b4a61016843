/*
 * Follows a cooker through its states, from the first tap to a dish that is collected, burnt or
 * flown to a guest. OpenAndListen records state changes and pickups in told, in the order they
 * happen, while Shown and AwaitState look at the oven directly. Most tests queue taps with Work
 * and then read the tray, where a name in brackets is an item that is expected but not there yet.
 */
#include "engine/graphics/SpriteRenderer.h"
#include "engine/queries/Collider.h"
#include "engine/widgets/controls/Slider.h"
#include "support/KitchenTest.h"
#include "world/customers/Customer.h"
#include "world/orders/Order.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/OperativeTarget.h"

using testing::ElementsAre;

class ItemCookerTest : public KitchenTest {
protected:
    void OpenAndListen(std::string_view rows = {}) {
        Open(rows);
        M::EM()->CookerChangeState.Subscribe(
            &listener, [&](auto, CookerState state, auto) { told.emplace_back(EnumName(state)); });
        M::EM()->CookerItemPicked.Subscribe(&listener, [&] { told.emplace_back("Picked"); });
    }

    static ItemCooker& Oven() { return Part<ItemCooker>("Oven"); }

    void AwaitState(CookerState state) {
        Await(EnumName(state), [&] { return Oven().currentSate == state; });
    }

    // Joins the names of all items whose picture is switched on. Two stages visible at once would
    // give a run-together name such as "RawCakeRisenCake" and fail the comparison, so this also
    // checks that one stage replaces the other.
    static std::string Shown() {
        std::string names;
        for (const Item* item : Oven().items)
            if (item->object->Get<SpriteRenderer>()->IsEnabled()) names += item->object->name;
        return names;
    }

    std::vector<std::string> told;
};

TEST_F(ItemCookerTest, LeftAloneItCooksBurnsAndEmptiesItself) {
    AddCooker("Oven", "", "Cake");
    OpenAndListen();
    EXPECT_EQ(Shown(), "");
    Tap("Oven");
    AwaitState(CookerState::Cooking);

    // Seconds count from the start of cooking. The arrow turns 30 degrees a second at first, so 3
    // seconds make 90. A clockwise turn lowers the rotation, hence 360 - 90 = 270 in the check.
    const struct {
        float second;
        const char* shown;
        float clockwise;
        bool takesTaps;
    } moments[] = {{1, "RawCake", 30, false},
                   {2, "RisenCake", 60, false},
                   {3, "BrownCake", 90, false},
                   {8, "Cake", 180, true},
                   {13.5f, "BurntCake", 300, false}};
    float now = 0;
    for (const auto& [second, shown, clockwise, takesTaps] : moments) {
        // The exchange stores the new moment and returns the old one, so only the difference is
        // stepped: 1, 1, 1, 5 and then 5.5 seconds.
        StepSeconds(second - std::exchange(now, second));
        EXPECT_EQ(Shown(), shown) << second;
        EXPECT_NEAR(At("Oven/Dial/Arrow").Rotation(), 360 - clockwise, 2) << second;
        EXPECT_EQ(Oven().IsOccupied(), !takesTaps) << second;
    }
    // At 15.5 seconds the burnt cake has cleared itself away and the oven is idle again, without
    // anyone having picked anything up.
    StepSeconds(2);
    EXPECT_EQ(Shown(), "");
    EXPECT_FALSE(At("Oven/Dial").IsActiveSelf());
    EXPECT_THAT(told, ElementsAre("Cooking", "Done", "Burned", "Idle"));
}

TEST_F(ItemCookerTest, WhatIsDoneWaitsUnburntFromTheTapOnAndUntilThereIsRoom) {
    AddCooker("Oven", "Bun", "Cake");
    AddItem("Toast");
    AddMaker("Grill", "Bun>Toast");
    OpenAndListen();
    Work({"Oven"});
    EXPECT_TRUE(Refused("Oven"));
    Work({"Bun", "Oven"});
    EXPECT_EQ(Tray(), "");
    AwaitState(CookerState::Done);

    // Three teas fill the tray, so the tap on the finished cake is refused. It still stops the
    // burning: 20 more seconds leave the cake as it was, though an untouched one is burnt 13.5
    // seconds after the start.
    Carry("Tea Tea Tea");
    Work({"Oven"});
    EXPECT_TRUE(Refused("Oven"));
    StepSeconds(20);
    EXPECT_EQ(Shown(), "Cake");

    Carry("Bun");
    Tap("Oven");
    Tap("Grill");
    EXPECT_EQ(Tray(), "Bun (Cake) (Toast)") << "this bun is not for the oven";
    Work({});
    EXPECT_EQ(Tray(), "Cake Toast");
    EXPECT_EQ(Oven().currentSate, CookerState::Idle);
    // Collecting is told as "Picked" alone; the return to Idle is not reported here, unlike after
    // burning.
    EXPECT_THAT(told, ElementsAre("Cooking", "Done", "Picked"));
}

TEST_F(ItemCookerTest, HoldsItsOperativeWhoThenCollectsAndGoesOn) {
    AddCooker("Oven", "", "Cake", R"("holdOperativeForCooking": true)");
    Open();
    // A single tap is enough for the cake, and the tea tapped after it has to wait until the cake
    // is on the tray.
    Work({"Oven", "Tea"});
    EXPECT_EQ(Tray(), "Cake Tea");

    Carry("");
    Tap("Oven");
    AwaitState(CookerState::Cooking);
    // Switched off in the middle of cooking, the oven must release her, or she would never get to
    // the bun.
    At("Oven").SetActive(false);
    Work({"Bun"});
    At("Oven").SetActive(true);
    Work({"Oven"});
    EXPECT_EQ(Tray(), "Bun Cake") << "switching it off must let her go";
}

TEST_F(ItemCookerTest, StartedFromAfarItTakesTurnsWithItsTrigger) {
    AddItem("Batter", ItemType::Virtual);
    AddMaker("Bowl", ">Batter");
    AddCooker("Oven", "Batter", "Cake", R"("useColliderSwap": true, "hideTriggerOnCook": true, "unburnable": true)");
    Open();
    Collider &bowl = At<Collider>("Bowl"), &oven = At<Collider>("Oven");
    // Sets the starting position by hand: the bowl takes the taps and the oven none, until the two
    // swap.
    oven.SetEnabled(false);

    Work({"Bowl"});
    // Long enough to burn an ordinary cake, so Done at this point shows that "unburnable" works.
    StepSeconds(30);
    EXPECT_EQ(Oven().currentSate, CookerState::Done);
    EXPECT_TRUE(oven.IsEnabled() && !bowl.IsEnabled());
    EXPECT_EQ(At<SpriteRenderer>("Bowl").color.a, 0);

    Work({"Oven"});
    StepSeconds(1);
    EXPECT_EQ(Tray(), "Cake");
    EXPECT_TRUE(bowl.IsEnabled() && !oven.IsEnabled());
    EXPECT_EQ(At<SpriteRenderer>("Bowl").color.a, 1);
}

TEST_F(ItemCookerTest, ADishThatFliesNeedsNoCollectingAndDisturbsNoOtherWork) {
    AddCooker("Oven", "", "Waffle", "", ItemType::AutoServe);
    AddItem("Milk", ItemType::Virtual);
    AddMaker("Pan", ">Milk");
    Open("ORDER | Baker | Waffle | Table1");
    const std::shared_ptr<Order> order = AwaitOrderAt("Table1").order;

    // The pan is finished while the oven still cooks, so she has milk in hand when the waffle
    // flies off. Serving it must leave the milk there.
    Work({"Oven", "Pan"});
    ASSERT_EQ(Oven().currentSate, CookerState::Cooking);
    Await("the waffle", [&] { return order->complete; });
    EXPECT_TRUE(order->success);
    EXPECT_EQ(Mara().virtualItem, ItemNamed("Milk"));
}

TEST_F(ItemCookerTest, HoldsWhoStartedItThroughAFollowUpAndAVisitByAnother) {
    AddCooker("Oven", "", "Cake", R"("holdOperativeForCooking": true)");
    Open("INIT_PC | Odo");
    auto& station = Part<OperativeTarget>("Oven");
    station.postInteractionTarget = &Part<OperativeTarget>("Tea");
    Tap("Oven");
    Tap("Bun");
    AwaitState(CookerState::Cooking);
    // Cleared once the cooking has begun, so that collecting the cake does not send her for a
    // second tea.
    station.postInteractionTarget = nullptr;
    M::LM()->GetOperativeByRole(OperativeRole::Helper1)->AddTarget(&station);
    Work({});
    // The follow-up comes first, then the cake. The bun was tapped before the cake was done, but
    // neither the tea nor the helper's visit may let it go ahead.
    EXPECT_EQ(Tray(), "Tea Cake Bun");
}

TEST_F(ItemCookerTest, ItsSliderFillsWhileItCooks) {
    AddCooker("Oven", "", "Cake", R"("timeSlider": "Meter")");
    things += R"({"name": "Meter", "Slider": {}})";
    Open();
    EXPECT_FALSE(At("Meter").IsActiveSelf());
    Tap("Oven");
    AwaitState(CookerState::Cooking);
    StepSeconds(3);
    EXPECT_TRUE(At("Meter").IsActiveSelf());
    // Three of four seconds of cooking make 0.75.
    EXPECT_NEAR(At<Slider>("Meter").GetValue(), .75, .01);
    AwaitState(CookerState::Done);
    EXPECT_FALSE(At("Meter").IsActiveSelf());
}
