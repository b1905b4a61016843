/*
 * Gives a guest the quick service in one visit: the group animates, the operative speaks or stays
 * silent, then the place counts as served, the target moves on and the order is handed over.
 */
#include "world/stations/SimpleServicePoint.h"

#include "core/M.h"
#include "data/balance/BalanceManager.h"
#include "engine/data/Class.h"
#include "engine/queries/Collider.h"
#include "world/customers/Customer.h"
#include "world/operatives/Operative.h"
#include "world/orders/Order.h"
#include "world/places/OrderTarget.h"

template class Registered<SimpleServicePoint>;

Routine SimpleServicePoint::Interaction(Ref<Operative> worker, Callback onFinish, Ref<Mechanics>) {
    const Ref<Order> order = CurrentOrder();
    order->customer->GroupPlayAnimation(customerBeingServedAnimation, false);
    co_await Attend(worker, order, M::BM()->GetValue("serveTime", *object));
    // Attend suspends this routine, so the order taken before it may be gone or complete by now.
    // onFinish runs on this way out too.
    if (!order || order->complete) co_return onFinish();  // the guest has gone meanwhile

    Place()->served = true;
    HandlePostInteractionTarget(InteractionType::Default);
    AdvanceStage();
    if (disappearAfterInteraction) Disappear();
    StartRoutine(UnlockNextTarget());
    Serve(worker, *order);
    onFinish();
}

Routine SimpleServicePoint::UnlockNextTarget() {
    co_await ServicePoint::UnlockNextTarget();
    if (auto* const collider = targetToUnlock ? targetToUnlock->object->Get<Collider>() : nullptr)
        collider->SetEnabled(true);
}
