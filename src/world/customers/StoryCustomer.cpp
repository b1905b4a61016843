/*
 * Takes a guest of the story through one order at a time. `PerformNextAction` starts the routine
 * that belongs to `nextAction`; when the steps are through or the place is gone, `EndOrder` shows
 * the outcome and either begins another round or lets `FinishOrder` reset the guest. Meanwhile
 * `OnUpdate` lowers the satisfaction, which can fail the order before it is complete.
 */
#include "world/customers/StoryCustomer.h"

#include "core/M.h"
#include "data/balance/BalanceManager.h"
#include "presentation/bubbles/Bubble.h"
#include "world/actors/Actor.h"
#include "world/orders/Order.h"
#include "world/places/OrderTarget.h"

void StoryCustomer::Init() {
    nextAction = CustomerAction::Occupy;
    orders.clear();
    satisfaction = onSimpleServiceSatisfaction = MAX_SATISFACTION;
}

void StoryCustomer::Init(float) {
    StopAllRoutines();
    // The old order has to fail while `order` still points to it.
    FailOrder();
    order = nullptr;
    _satisfactionDropAllowed = false;
    Customer::Init(MAX_SATISFACTION);
    Init();
}

// They keep their place from one order to the next, until one leads elsewhere.
void StoryCustomer::GoToOrderPoint(OrderTarget* target, bool withFollowers) {
    LeaveWaitingPlace();
    // `FinishOrder` clears `orderTarget` although the guest stays where they are, so the place
    // they hold is found through `currentTarget`. It is set as `orderTarget` just for `Vacate`,
    // and only if the place still counts this guest as its own.
    if (OrderTarget* held = currentTarget.As<OrderTarget>(); held && held != target && held->customer == this) {
        orderTarget = held;
        Vacate();
        orderTarget = nullptr;
    }
    Customer::GoToOrderPoint(target, withFollowers);
}

void StoryCustomer::PerformNextAction() {
    using enum CustomerAction;
    StopAllRoutines();
    // Relies on the order of the enum: whatever comes after `Consume` ends the order, and so does
    // a lost place.
    if (nextAction > Consume || !orderTarget) return EndOrder();

    switch (nextAction) {
        case Occupy:
            return Begin(orderTarget->Occupy(this), false);
        case Think:
            return Begin(orderTarget->Think(this), false);
        case Order:
            if (order) order->Activate();
            return Begin(orderTarget->TimeoutOrder(this), true);
        default:
            return Begin(orderTarget->Consume(this), false);
    }
}

void StoryCustomer::EndOrder() {
    const bool renewable = IsRenewable();
    // A renewable order needs only to be complete; another must have succeeded as well.
    const bool content = order && order->complete && (order->success || renewable);
    if (renewable && orderTarget) orderTarget->HandleActionObjects(PlaceAction::StoryCustomerRelease);
    ShowOutcome(content);

    // A renewable order that went badly at its place ends here. Without a place it still goes on,
    // straight to `Order`.
    if (!renewable || (!content && orderTarget)) return Begin(FinishOrder(), false);
    const bool thinksAgain = orderTarget && orderTarget->renewableThinking;
    Begin(DelayedOrder(thinksAgain ? CustomerAction::Think : CustomerAction::Order), false);
}

void StoryCustomer::ShowOutcome(bool content) {
    if (!orderTarget) return GroupPlayAnimation(Actor::REST_ANIMATION, false);
    if (!content) return orderTarget->PlayOnGroup(*this, orderTarget->storyCustomerNotServedAnimation);

    const bool goesOnConsuming = orderTarget->stayConsumingOnFinish && !orderTarget->stayedConsuming;
    if (!goesOnConsuming) return orderTarget->PlayOnGroup(*this, orderTarget->afterConsumeAnimation);
    // `content` is true only with an order, so there is no null check.
    if (order->success) orderTarget->DisplayConsumeEffects(true);
}

Routine StoryCustomer::FinishOrder() {
    co_await NextFrame();
    HideBubble();
    HoldUpTheScript(false);
    LeaveWaitingPlace();
    nextAction = CustomerAction::Occupy;
    satisfaction = MAX_SATISFACTION;
    orderTarget = nullptr;
    orderEvent = nullptr;
}

void StoryCustomer::GiveUp() {
    StopAllRoutines();
    FailOrder();
    Begin(FinishOrder(), false);
}

void StoryCustomer::InstantLeave() {
    GiveUp();
    // `FinishOrder` waits a frame before it clears `orderTarget`, so the place is still known
    // here.
    Vacate();
    orderTarget = nullptr;
}

void StoryCustomer::OnUpdate() {
    if (_satisfactionDropAllowed) {
        SetSatisfaction(satisfaction - SimpleServiceDrop(M::BM()->GetValue("simpleServiceDropSpeed", *object)));
        if (Bubble* bubble = GetBubble()) bubble->UpdateMoodValue();
        if (satisfaction <= 0 && order && !order->complete) {
            FailOrder();
            PerformAction(CustomerAction::ForcedLeave);
        }
    }
    ManageMovement();
}
