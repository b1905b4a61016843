/*
 * Keeps a queue as a tree of places, in which each walk runs from a place to those behind it by
 * recursion. Searches for a free place, for the end or for a waiting guest compare the depths that
 * IncrementQueueDepth hands out, so the numbering has to come first: while all depths are 0,
 * CallNext moves nobody. Loops are cut at creation, because a walk round one would not end.
 */
#include "world/places/QueueTarget.h"

#include "engine/base/Log.h"
#include "engine/data/Class.h"
#include "world/customers/Customer.h"
#include "world/orders/Order.h"
#include "world/places/OrderTarget.h"
#include "world/places/OrderTargetVariantSwitch.h"
#include "world/stations/CheckoutRegister.h"

template class Registered<QueueTarget>;

void QueueTarget::Describe(Class<QueueTarget>& table) {
    table.Base<CustomerTarget>();
    table.Field<&QueueTarget::queueTargets>();
}

void QueueTarget::OnCreated() {
    CustomerTarget::OnCreated();
    CutLoops();
}

// The path is passed by value, so each branch has its own. A place reached by two branches is no
// loop; only one that is already ahead on the same path is cut, before the walk goes on.
void QueueTarget::CutLoops(std::vector<const QueueTarget*> ahead) {
    ahead.push_back(this);
    std::erase_if(queueTargets, [&](const QueueTarget* behind) {
        if (std::ranges::count(ahead, behind) == 0) return false;
        Log::Error(Path(), ": its queue leads back to ", Quoted(behind->object->name));
        return true;
    });
    for (QueueTarget* behind : queueTargets)
        if (behind) behind->CutLoops(ahead);
}

int QueueTarget::Capacity() const { return static_cast<int>(GetFollowerTargets().size()) + 1; }

bool QueueTarget::TakesGuests() const {
    return !object->Get<CheckoutRegister>() && !object->Get<OrderTargetVariantSwitch>();
}

bool QueueTarget::IsFree() const {
    const OrderTarget* const place = object->Get<OrderTarget>();
    return !IsReserved() && TakesGuests() && !(place && place->NeedsCleaning());
}

QueueTarget* QueueTarget::GetFreeQueueTarget(bool includeSelf) {
    if (includeSelf && IsFree()) return this;
    QueueTarget* best = nullptr;
    for (QueueTarget* behind : queueTargets) {
        QueueTarget* const found = behind ? behind->GetFreeQueueTarget(true) : nullptr;
        // Equal depths keep the place listed first: of free places at 2, 1 and 1 the second wins.
        // A best still at depth 0 has no number yet and yields to any later find.
        if (found && (!best || best->depth == 0 || found->depth < best->depth)) best = found;
    }
    return best;
}

QueueTarget* QueueTarget::GetLastQueueTarget() {
    QueueTarget* last = this;
    for (QueueTarget* behind : queueTargets) {
        QueueTarget* const end = behind ? behind->GetLastQueueTarget() : nullptr;
        // Here equal depths favour the place listed later, which also lets the walk reach an end
        // while all are still 0.
        if (end && end->depth >= last->depth) last = end;
    }
    return last;
}

bool QueueTarget::QueueContainsTarget(const QueueTarget* place) const {
    const auto holdsIt = [&](const QueueTarget* behind) { return behind && behind->QueueContainsTarget(place); };
    return place == this || std::ranges::any_of(queueTargets, holdsIt);
}

QueueTarget* QueueTarget::GetCustomerFromQueue(const QueueTarget& caller) {
    // A guest whose place has an order target is passed over, but the search goes on behind it.
    if (customer && !object->Get<OrderTarget>() && caller.CanTake(*customer)) return this;
    for (QueueTarget* behind : queueTargets)
        if (QueueTarget* found = behind ? behind->GetCustomerFromQueue(caller) : nullptr) return found;
    return nullptr;
}

void QueueTarget::CallNext() {
    QueueTarget* const waiting = IsFree() ? GetCustomerFromQueue(*this) : nullptr;
    // The search begins at this place, so the depth test keeps it from admitting its own guest.
    // The waiting place is emptied before the move, and the loop below can then fill it from
    // further back.
    if (waiting && waiting->depth > depth) Admit(*std::exchange(waiting->customer, nullptr));
    for (QueueTarget* behind : queueTargets)
        if (behind) behind->CallNext();
}

void QueueTarget::Admit(Customer& waiting) { waiting.MoveUpTo(*this); }

void QueueTarget::IncrementQueueDepth() {
    for (QueueTarget* behind : queueTargets) {
        if (!behind) continue;
        // A depth is only ever lowered: a place reached at 3 by one branch and at 2 by another
        // ends with 2.
        if (behind->depth == 0 || behind->depth > depth + 1) behind->depth = depth + 1;
        behind->IncrementQueueDepth();
    }
}

void QueueTarget::ClearQueueTarget(QueueTarget* place) {
    Customer* const guest = place ? place->customer.Get() : nullptr;
    if (!guest) return;
    guest->PerformAction(CustomerAction::ForcedLeave);
    if (place->customer == guest) place->customer = nullptr;  // else somebody has moved up already
}

void QueueTarget::DisableQueueToThisTarget(const QueueTarget* place) { std::erase(queueTargets, place); }

void QueueTarget::Interact(PathWalker& walker, Callback) {
    if (auto* guest = dynamic_cast<Customer*>(&walker)) {
        guest->AllowSatisfactionDrop(true);
        if (guest->key) guest->ShowBubble(guest->key->GetSceneSprite(), BubbleType::Hearts);
        if (guest->key && guest->order) guest->order->Activate();
    }
    walker.Idle();
}

std::vector<Ref<Item>> QueueTarget::GetOrderItems() const {
    if (!customer || !customer->key) return {};
    return {customer->key};
}
