/*
 * Takes a guest through settling in, thinking, ordering, consuming and paying, each as a
 * coroutine. A step switches objects and plays animations, then waits for time or for state that
 * changes elsewhere, such as the order, the satisfaction or `paid`. It hands over through the
 * guest's `PerformNextAction` or `PerformAction`, except where a terminal or a queued order holds
 * the guest back. Timed waits mostly go through `CountDown`, which stands still while its clock
 * does not run.
 */
#include "world/places/OrderTarget.h"

#include "core/C.Lists.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "data/balance/BalanceManager.h"
#include "engine/base/Strings.h"
#include "engine/base/Time.h"
#include "engine/scene/Object.h"
#include "level/LevelManager.h"
#include "ui/UIManager.h"
#include "world/actors/Actor.h"
#include "world/customers/StoryCustomer.h"
#include "world/orders/Order.h"
#include "world/stations/CheckoutRegister.h"
#include "world/stations/OrderTerminal.h"

namespace {

// A guest without an order does not count as served.
bool HasEverything(const Customer& guest) { return guest.order && guest.order->itemsLeft.empty(); }

}  // namespace

Routine OrderTarget::Occupy(Ref<Customer> guest) {
    HandleActionObjects(PlaceAction::Occupy);
    SettleIn(*guest);
    if (guest->isWaitingForQueuedOrder) {
        // The action is only set and not performed, so the visit stops here until something else
        // performs it.
        guest->nextAction = CustomerAction::ProceedToCheckout;  // where it rests until its row is played
    } else {
        guest->PerformNextAction();
    }
    co_return;
}

Routine OrderTarget::Think(Ref<Customer> guest) {
    // With a `thinkDelay` of 2, the first animation plays for two seconds, and only then do the
    // objects switch and the thoughts appear. This wait does not follow the clocks of `CountDown`.
    if (thinkDelay > 0) {
        Face(*guest);
        PlayOnGroup(*guest, beforeThinkAnimation);
        co_await Seconds(thinkDelay);
    }
    HandleActionObjects(PlaceAction::Think);
    Face(*guest);
    PlayOnGroup(*guest, thinkAnimation);
    ShowThoughts(*guest);
    co_await ThinkItOver(guest);
}

void OrderTarget::Face(Customer& guest) const {
    // A sitting guest keeps the skeleton chosen for the seat.
    if (guest.actor && !guest.actor->IsSitting())
        guest.actor->SetSkeleton(Actor::DirectionToSkeletonType(workDirection));
}

void OrderTarget::ShowThoughts(const Customer& guest) {
    if (const auto* dots = M::UI()->DotSprites()) guest.ShowBubble(*dots, BubbleType::Thought, TipType::SimpleCentered);
}

Routine OrderTarget::ThinkItOver(Ref<Customer> guest) {
    co_await CountDown(guest, M::BM()->GetValue("thinkTime", object->name, guest->thinkingTime), Clock::MainGameplay);
    if (terminal) {
        // The guest is not sent on from here; the place registers at the terminal instead, and the
        // guest stays in its thinking step.
        terminal->RegisterOrderTarget(this);
    } else {
        guest->PerformNextAction();
    }
}

Routine OrderTarget::Order(Ref<Customer> guest) {
    // Comes before the wait below, which satisfaction can end.
    if (satisfactionMode == SatisfactionMode::Freeze) guest->AllowSatisfactionDrop(false);
    guest->walkAnimationToNextOrder = afterConsumeWalkAnimation;
    ShowOrder(*guest);
    if (guest->order) M::EM()->OnOrderShown(guest->order.get(), guest->GetBubble());

    while (customer == guest && !HasEverything(*guest) && guest->satisfaction > 0) co_await NextFrame();
    // If the guest has lost the place during the wait, nothing is performed, as it is no longer
    // this step's to direct. Otherwise the items are asked about first, so a guest served just as
    // satisfaction reaches 0 still consumes.
    if (customer == guest)
        guest->PerformAction(HasEverything(*guest) ? CustomerAction::Consume : CustomerAction::Leave);
}

Routine OrderTarget::TimeoutOrder(Ref<Customer> guest) {
    ShowOrder(*guest);
    while (guest->order && !guest->order->complete) co_await NextFrame();
    // Satisfaction plays no part here: the order itself says when it is complete and whether it
    // succeeded. Without an order the guest leaves at once.
    guest->PerformAction(guest->order && guest->order->success ? CustomerAction::Consume : CustomerAction::Leave);
}

void OrderTarget::ShowOrder(Customer& guest) {
    HandleActionObjects(PlaceAction::Order);
    if (guest.order) guest.order->DisplayOrderBubble();
    PlayOnGroup(guest, orderAnimation);
}

Routine OrderTarget::Consume(Ref<Customer> guest) {
    HandleActionObjects(PlaceAction::Consume);
    PlayOnGroup(*guest, consumeAnimation);
    M::EM()->OnCustomerConsume(guest.Get());
    while (guest->order && guest->order->IsAwaitingMinigame()) co_await NextFrame();

    // Elsewhere the guest goes straight on to its next action, without any consuming time.
    if (consumeEvenIfNotOccupiable) {
        guest->HideBubble();
        // Taken and reset to 0, so a custom time holds for one meal only. A value of 4 gives 4
        // seconds now, and the next meal uses the balance value again.
        const float custom = std::exchange(guest->nextCustomConsumeTime, 0);
        const float seconds = custom != 0 ? custom : ConsumeTime(*guest);
        guest->GroupConsume(consumeAnimation);
        co_await CountDown(guest, seconds, Clock::NoMinigame);
        // Unlike the meal, this lasts through a minigame.
        co_await Linger(guest, Clock::Always);
    }
    guest->PerformNextAction();
}

float OrderTarget::ConsumeTime(const Customer& guest) const {
    // Guests of the story have a balance value of their own.
    const bool ofTheStory = guest.object->Get<StoryCustomer>();
    return M::BM()->GetValue(ofTheStory ? "storyCustomerTableEatTime" : "tableEatTime", object->name);
}

Routine OrderTarget::Linger(Ref<Customer> guest, Clock clock) {
    if (!useAfterConsumeAnimation) co_return;
    guest->GroupPlayAnimation(afterConsumeAnimation, true);
    co_await CountDown(guest, M::BM()->GetValue("afterConsumeAnimationTime", object->name), clock);
}

Routine OrderTarget::ProceedToCheckout(Ref<Customer> guest) {
    // The list is emptied before the places are marked, so no later checkout marks them again.
    const auto kept = std::exchange(guest->dirtyTargets, {});
    for (OrderTarget* place : kept)
        if (place) place->SetDirty(true);
    // A place that was in the list is dirty by now. A second call would draw another cleaning item
    // and send the events twice.
    if (cleanable && !C::ListContains(kept, this)) SetDirty(true);
    HandleActionObjects(PlaceAction::Checkout);

    if (paymentType == PaymentType::AtDesk && type == OrderTargetType::HotelRoom) {
        // The followers do not go along to the desk but to places of their own.
        guest->FollowersRelease();
        guest->FollowersWalkTo(followerTargetsAfterRelease, "");
    }
    SettleBill(*guest, CustomerAction::Leave);
    co_return;
}

// Only `Auto` pays at once. `AtDesk` and `Here` move the guest on to pay later, and `None` has it
// leave without paying, whatever `afterAutoPayment` says.
void OrderTarget::SettleBill(Customer& guest, CustomerAction afterAutoPayment) {
    switch (paymentType) {
        case PaymentType::AtDesk:
            return GoToCheckoutPoint(guest);
        case PaymentType::Here:
            return StayHereForCheckout(guest);
        case PaymentType::Auto:
            guest.Pay(!dontPlayCashMachineSound);
            return guest.PerformAction(afterAutoPayment);
        case PaymentType::None:
            return guest.PerformAction(CustomerAction::ForcedLeave);
    }
}

void OrderTarget::StayHereForCheckout(Customer& guest) {
    StandUp(guest);
    guest.PerformNextAction();
}

void OrderTarget::GoToCheckoutPoint(Customer& guest) {
    OrderTarget* const desk = GetCheckoutTarget();
    if (!desk) {
        DebugManager::LogWarning(Concat("There is no checkout register, so guests pay at ", object->name));
        return StayHereForCheckout(guest);
    }
    GetUpToPay(guest);
    guest.GoToOrderPoint(desk, false);
    if (customer != &guest) return;  // it found no room there, and has left
    // Cleared before the release, so that `TryRelease` finds nobody to keep: a guest who pays at
    // the desk does not hold this place, even with `stayOccupied`.
    customer = nullptr;
    TryRelease();
}

OrderTarget* OrderTarget::GetCheckoutTarget() const {
    const CheckoutRegister* const till = M::LM()->GetCheckoutRegister();
    return till ? till->object->Get<OrderTarget>() : nullptr;
}

void OrderTarget::GetUpToPay(Customer& guest) { guest.MoveToCurrentTarget(); }

Routine OrderTarget::Checkout(Ref<Customer> guest) {
    guest->Idle();
    if (const auto picture = guest->PaymentPicture()) guest->ShowBubble(picture, BubbleType::Hearts);

    bool timedOut = false;
    // Ends with the payment or, a frame after satisfaction has run out, without it.
    while (!guest->paid && !timedOut) {
        timedOut = guest->satisfaction <= 0;
        co_await NextFrame();
    }
    guest->PerformNextAction();
    // The guest is tested again because its next action may have removed it.
    if (timedOut && guest) M::EM()->OnCustomerTimeout(this, guest.Get());
}

void OrderTarget::StandUp(PathWalker& walker) {
    walker.MoveToCurrentTarget();
    // An actor that is already walking is not interrupted.
    if (walker.actor && !walker.actor->IsWalking()) walker.actor->Idle();
}

void OrderTarget::PlayOnGroup(Customer& guest, std::string_view animation) const {
    // The flag is turned round, since true here means to play without the mood.
    guest.GroupPlayAnimation(animation, !useCustomerMoodForAnimations);
}

// Only frames in which the clock runs are counted. One second at a quarter of a second a frame
// takes four such frames, and frames in between that do not count make it longer. With 0 or less
// it ends at once.
Routine OrderTarget::CountDown(Ref<Customer> guest, float seconds, Clock clock) {
    while (seconds > 0) {
        if (Runs(clock, guest)) seconds -= Time::Delta();
        co_await NextFrame();
    }
}

bool OrderTarget::Runs(Clock clock, const Customer* guest) {
    // A frozen guest stops every clock, even `Always`.
    if (guest && !guest->isActive) return false;
    if (clock == Clock::MainGameplay) return M::LM()->IsMainGameplayCurrent();
    return clock == Clock::Always || !M::LM()->minigameIsActive;
}
