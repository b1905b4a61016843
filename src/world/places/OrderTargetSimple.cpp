/*
 * Runs a service that ends when the served flag is raised while the guest is still ordering here.
 * Interact remembers the guest's satisfaction and fills it up for the wait; a finished service
 * puts the remembered value back. Order only starts WaitForService and returns, and that routine
 * polls each frame, hides the place again and reports success or failure. SendOn then decides
 * whether the guest orders again, leaves, or walks to another place.
 */
#include "world/places/OrderTargetSimple.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "data/balance/BalanceManager.h"
#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/queries/Collider.h"
#include "level/timeline/rows/TimelineEventORDER.h"
#include "world/actors/Actor.h"
#include "world/customers/Customer.h"
#include "world/orders/Order.h"
#include "world/places/Chair.h"

template class Registered<OrderTargetSimple>;

void OrderTargetSimple::Describe(Class<OrderTargetSimple>& table) {
    table.Base<OrderTarget>();
    table.Field<&OrderTargetSimple::serviceIcon>();
    table.Field<&OrderTargetSimple::hideWhenNoOrder>();
    table.Field<&OrderTargetSimple::forceClickPriority>();
}

void OrderTargetSimple::Init() {
    OrderTarget::Init();
    SetShown(false);
}

void OrderTargetSimple::SetShown(bool shown) {
    // Places that are not meant to hide are left untouched, whichever value is asked for.
    if (!hideWhenNoOrder) return;
    for (SpriteRenderer* picture : object->FindAllBelow<SpriteRenderer>()) picture->SetEnabled(shown);
    for (Collider* area : object->FindAllBelow<Collider>()) area->SetEnabled(shown);
}

void OrderTargetSimple::Interact(PathWalker& walker, Callback onFinish) {
    // Followers come through here too, and must not overwrite the value kept for the customer.
    if (customer == &walker) {
        _initialSatisfaction = customer->satisfaction;
        customer->SetSatisfaction(Customer::MAX_SATISFACTION);
    }
    OrderTarget::Interact(walker, std::move(onFinish));
}

void OrderTargetSimple::SettleIn(Customer& guest) {
    if (!seat || !guest.actor) return;
    guest.actor->PlayAnimation({SkeletonType::Sit, seat->direction == Dir::W}, Actor::REST_ANIMATION);
    seat->Sit(*guest.actor);
}

// The wait is the place's own routine: it has to tidy up also when the guest's hearts run out, which ends the guest's.
Routine OrderTargetSimple::Order(Ref<Customer> guest) {
    // A wait left over from before would share the served flag and the pictures with the new one.
    _service.Stop();
    _service = StartRoutine(WaitForService(guest));
    co_return;
}

Routine OrderTargetSimple::WaitForService(Ref<Customer> guest) {
    served = false;
    SetShown(true);
    // A patient guest loses no hearts here, and so gets the simple bubble instead of the one that
    // fills.
    const bool patient = satisfactionMode == SatisfactionMode::Freeze;
    if (patient) guest->AllowSatisfactionDrop(false);
    guest->ShowBubble(serviceIcon, patient ? BubbleType::Simple : BubbleType::Fill);
    PlayOnGroup(*guest, orderAnimation);

    while (!served && IsWaiting(guest)) co_await NextFrame();
    // Comes before the checks, so that the place is hidden even if the guest no longer exists.
    SetShown(false);
    if (!guest) co_return;
    // Served in the same frame in which the guest stopped ordering counts as a failure.
    if (served && IsWaiting(guest)) {
        co_await OnServiceFinished(guest);
    } else {
        served = false;
        M::EM()->OnSimpleServiceComplete(guest.Get(), this, false);
    }
}

bool OrderTargetSimple::IsWaiting(const Customer* guest) const {
    return guest && customer == guest && guest->CurrentAction() == CustomerAction::Order;
}

Routine OrderTargetSimple::OnServiceFinished(Ref<Customer> guest) {
    guest->AllowSatisfactionDrop(false);
    // A guest who came with 3 hearts and lost some of the full set during the wait has 3 again.
    guest->SetSatisfaction(_initialSatisfaction);
    if (!consumeAnimation.empty() && guest->actor) {
        guest->actor->PlayAnimation(consumeAnimation, !useCustomerMoodForAnimations);
        co_await Seconds(M::BM()->GetValue("serviceConsumeTime", object->name));
        // The guest may have gone during the animation; then neither its order nor its next step
        // is touched.
        if (!IsWaiting(guest)) co_return;
    }
    if (guest->order) guest->order->Deactivate();
    SendOn(*guest);
    // SendOn may make the guest leave, so the Ref is checked again.
    if (guest) M::EM()->OnSimpleServiceComplete(guest.Get(), this, true);
}

void OrderTargetSimple::SendOn(Customer& guest) {
    guest.walkAnimationToNextOrder = afterConsumeWalkAnimation;
    if (guest.IsRenewable()) {
        PlayOnGroup(guest, Actor::REST_ANIMATION);
        // A renewable guest starts its next order with full hearts, which replaces the value just
        // restored.
        guest.SetSatisfaction(Customer::MAX_SATISFACTION);
        return guest.PerformNextAction();
    }
    OrderTarget* const next = guest.orderEvent ? guest.orderEvent->afterServiceOrderTarget.Get() : nullptr;
    if (!next) {
        if (guest.order) guest.order->CompleteOrder(true, false);
        return guest.PerformAction(CustomerAction::Leave);
    }
    guest.satisfactionDropSpeed = M::BM()->GetSatisfactionDropSpeed(guest.genericName);
    // Set before the walk starts, so that the guest takes its seat at the next place instead of
    // carrying on from this one.
    guest.nextAction = CustomerAction::Occupy;
    StandUp(guest);
    guest.GoToOrderPoint(next, true);
    served = false;
    // The place is released only if the guest still holds it and is not coming straight back to
    // it.
    if (customer == &guest && next != this) TryRelease();
}
