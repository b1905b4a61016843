/*
 * Lends its nodes, doors and queue to whichever place currently occupies it. Take records the
 * place and copies these over; the slot is free again when orderTarget becomes empty. For a
 * factory slot, the end of the spawn animation opens the place, and OnFrame can let go of it while
 * its guest is still there.
 */
#include "world/places/OrderTargetSlot.h"

#include "engine/data/Class.h"
#include "world/customers/Customer.h"
#include "world/paths/FollowerTarget.h"
#include "world/paths/Node.h"
#include "world/paths/NodeGraph.h"
#include "world/places/OrderTarget.h"
#include "world/stations/OrderTerminal.h"

template class Registered<OrderTargetSlot>;

void OrderTargetSlot::Describe(Class<OrderTargetSlot>& table) {
    table.Field<&OrderTargetSlot::orderTarget>();
    table.Field<&OrderTargetSlot::node>();
    DescribeSpot(table);
    table.Field<&OrderTargetSlot::spawnPoint>();
    table.Field<&OrderTargetSlot::despawnPoint>();
    table.Field<&OrderTargetSlot::queueTargets>();
    table.Field<&OrderTargetSlot::queueSpot>();
    table.Field<&OrderTargetSlot::factorySlot>();
    table.Field<&OrderTargetSlot::releaseBeforeConsume>();
    table.Field<&OrderTargetSlot::terminal>();
    table.Field<&OrderTargetSlot::actionObjects>();
    table.Operation("OnSpawnAnimationEnd", &OrderTargetSlot::OnSpawnAnimationEnd);
}

bool OrderTargetSlot::IsFree() const { return !orderTarget && object->IsActiveInHierarchy(); }

OrderTargetSlot* OrderTargetSlot::FirstFree(const std::vector<Ref<OrderTargetSlot>>& slots) {
    // The order of the list is the order of preference; empty entries are skipped.
    for (OrderTargetSlot* slot : slots)
        if (slot && slot->IsFree()) return slot;
    return nullptr;
}

void OrderTargetSlot::JoinWalkways() {
    // A node set in the data is kept; otherwise one is looked up for the spot.
    if (!node) node = NodeGraph::NodeFor(*object, spot);
}

// Does not look whether the slot is free, so callers pick one with FirstFree or IsFree first.
void OrderTargetSlot::Take(OrderTarget& place) {
    orderTarget = &place;
    place.spawnPoint = spawnPoint;
    place.despawnPoint = despawnPoint;
    place.queueTargets = queueTargets;
    place.node = node;
    if (place.queueDestination) place.IncrementQueueDepth();

    const auto own = object->GetAll<FollowerTarget>(), given = place.GetFollowerTargets();
    // Pairs follower targets by index and reuses the last one for the surplus: with 2 on the slot
    // and 4 on the place, the nodes are 0, 1, 1, 1. Without any on the slot, they all get the
    // slot's node.
    for (size_t i = 0; i < given.size(); ++i)
        given[i]->node = own.empty() ? node : own[std::min(i, own.size() - 1)]->node;
}

void OrderTargetSlot::OnSpawnAnimationEnd() {
    if (factorySlot) Open(orderTarget);
}

void OrderTargetSlot::Open(OrderTarget* variant) {
    if (!variant) return;
    // Activated first, so that the guest called from the queue finds a place that is already
    // there.
    variant->object->SetActive(true);
    variant->CallCustomerFromQueue();
}

void OrderTargetSlot::OnFrame() {
    if (!releaseBeforeConsume || !factorySlot || !orderTarget) return;
    const Customer* const guest = orderTarget->customer;
    // Relies on the order of CustomerAction: checkout and whatever is declared after it release
    // the slot. Only the slot's link is cleared; the place and its guest stay.
    if (guest && guest->nextAction >= CustomerAction::ProceedToCheckout) orderTarget = nullptr;
}
