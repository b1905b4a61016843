/*
 * Keeps returning boats in a queue and each frame gives at most one of them the first free slot. A
 * boat joins through Enqueue at the end of its Consume; CallOrderTarget then places it at the
 * slot's entrance, hands over the slot's nodes and service point, and moves it in. After that it
 * starts the guest's next action, which Consume left open.
 */
#include "world/places/OrderTargetParking.h"

#include "engine/data/Class.h"
#include "world/customers/Customer.h"
#include "world/customers/Follower.h"
#include "world/paths/Node.h"
#include "world/places/OrderTargetBoat.h"
#include "world/places/OrderTargetSlot.h"
#include "world/stations/ServicePoint.h"

template class Registered<OrderTargetParking>;

namespace {

// The boat keeps its own service point but takes node, role and cleaning parent from the one fixed
// to the slot. If either is missing, nothing changes.
void HandOverService(const OrderTargetSlot& slot, const OrderTarget& place) {
    ServicePoint* const fixed = slot.object->Get<ServicePoint>();
    if (!fixed || !place.servicePoint) return;
    place.servicePoint->cleaningServicePointParent = fixed;
    place.servicePoint->node = fixed->node;
    place.servicePoint->operativeRole = fixed->operativeRole;
}

// They stay in their seats, and will step out here.
void GiveNodes(OrderTarget& place, Customer& guest) {
    guest.SetNodes(place.node, place.node);
    for (int i = 0; i < std::ssize(guest.followers); ++i) {
        Node* const node = place.PlaceOfFollower(i).node;
        if (guest.followers[i]) guest.followers[i]->SetNodes(node, node);
    }
}

}  // namespace

void OrderTargetParking::Describe(Class<OrderTargetParking>& table) {
    table.Field<&OrderTargetParking::orderTargetSlots>();
}

void OrderTargetParking::Enqueue(OrderTarget& returning) {
    // Freeing the old slot lets the next boat use it, or this same one if it is first in line.
    for (OrderTargetSlot* slot : orderTargetSlots)
        if (slot && slot->orderTarget == &returning) slot->orderTarget = nullptr;
    orderTargets.push_back(&returning);
}

void OrderTargetParking::OnFrame() {
    // Clears out boats that are gone, which GiveUpOnTheStranded relies on when it dereferences the
    // entries.
    std::erase(orderTargets, nullptr);
    if (orderTargets.empty()) return;
    OrderTargetSlot* const slot = OrderTargetSlot::FirstFree(orderTargetSlots);
    if (!slot) return GiveUpOnTheStranded();

    // A copy, not a reference, because pop_front destroys the entry.
    const Ref<OrderTarget> first = orderTargets.front();
    orderTargets.pop_front();
    StartRoutine(CallOrderTarget(first, slot));
}

// With more boats than slots, a slot may never come free again; the level ends without those who have no hearts left.
void OrderTargetParking::GiveUpOnTheStranded() const {
    for (const OrderTarget* boat : orderTargets)
        if (boat->customer && boat->customer->satisfaction <= 0) boat->customer->HoldUpTheScript(false);
}

Routine OrderTargetParking::CallOrderTarget(Ref<OrderTarget> target, Ref<OrderTargetSlot> slot) {
    const Object& entrance = slot->queueSpot ? *slot->queueSpot : *slot->object;
    target->Translate(entrance.Position() - target->object->Position());
    // Has to come before GiveNodes, which reads the nodes that Take has just set on the place and
    // its follower targets.
    slot->Take(*target);
    HandOverService(*slot, *target);

    const Ref<Customer> guest = target->customer;
    if (guest) {
        GiveNodes(*target, *guest);
        // Hearts may fall while the boat waits in the queue; Consume allowed that, and it ends
        // here.
        guest->AllowSatisfactionDrop(false);
    }
    if (auto* boat = target.As<OrderTargetBoat>()) co_await boat->Move(slot->object->Position());
    // The guest or the boat may have gone during the move, or the boat may have another customer
    // by now.
    if (!guest || !target || target->customer != guest) co_return;
    guest->AllowToLeave(true);
    guest->PerformNextAction();
}
