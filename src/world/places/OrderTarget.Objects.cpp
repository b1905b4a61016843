/*
 * Switches scene objects on and off as a visit goes on. `actionObjects` follow the steps of the
 * visit, `onWalkInActions` the guest's last step towards the place, and `objectsActivatedOnServe`
 * the items served. The delayed and walk-in switches run as routines, so they look at the place
 * again after waiting.
 */
#include "world/places/OrderTarget.h"

#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "world/customers/Customer.h"
#include "world/orders/Order.h"
#include "world/paths/Node.h"

void OrderTarget::OnWalkInAction::Describe(Class<OnWalkInAction>& table) {
    table.Field<&OnWalkInAction::object>();
    table.Field<&OnWalkInAction::setAsActive>();
}

void OrderTarget::ObjectActivatedByItem::Describe(Class<ObjectActivatedByItem>& table) {
    table.Field<&ObjectActivatedByItem::objectToSetActive>();
    table.Field<&ObjectActivatedByItem::activatingItems>();
}

void OrderTarget::InitActionObjects() {
    // Where several entries name the same object, the last one decides how it starts.
    for (const ActionObject& action : actionObjects)
        if (IsSet(action)) action.object->SetActive(action.activeOnInit);
}

void OrderTarget::HandleActionObjects(PlaceAction actionType) {
    for (const ActionObject& action : actionObjects) {
        if (action.actionType != actionType || !IsSet(action)) continue;
        // The order of the list matters: entries before this one have been switched or have
        // started their delay, and that stands.
        if (!MaySwitch(action)) return;
        if (action.delay > 0) {
            StartRoutine(DelayedActionObject(actionType, action.object, action.setAsActive, action.delay));
        } else {
            action.object->SetActive(action.setAsActive);
        }
    }
}

bool OrderTarget::IsSet(const ActionObject& action) const {
    // An entry without an object is logged and passed over, and does not end the step.
    if (!action.object) DebugManager::LogWarning(Concat("Empty action object for order target: ", object->name));
    return action.object;
}

bool OrderTarget::MaySwitch(const ActionObject& action) const {
    // With nobody here only this flag counts, so `doOnForcedLeave` has no say once `customer` is
    // cleared.
    if (!customer) return action.doIfNoOrdersLeft;
    const auto& orders = customer->orders;
    // Only a hotel room can be over in this sense. If the guest's last order there is complete, an
    // entry with `doIfNoOrdersLeft` false is refused; at a table the same entry passes.
    const bool stayIsOver = type == OrderTargetType::HotelRoom && !orders.empty() && orders.back()->complete;
    const bool forcedOut = customer->CurrentAction() == CustomerAction::ForcedLeave;
    return (action.doIfNoOrdersLeft || !stayIsOver) && (action.doOnForcedLeave || !forcedOut);
}

// A guest who leaves for good gives up the place right after having kept it.
Routine OrderTarget::DelayedActionObject(PlaceAction step, Ref<Object> switched, bool active, float delay) {
    co_await Seconds(delay);
    if (step == PlaceAction::Keep && !virtualCustomer) co_return;
    // The object may have been destroyed during the delay.
    if (switched) switched->SetActive(active);
}

Routine OrderTarget::HandleOnWalkInObjects(Ref<Customer> guest) {
    while (guest && customer == guest && guest->GetNextNode() != node) co_await NextFrame();
    // The wait also ends when the guest is gone or the place has changed hands, and then nothing
    // is switched.
    if (!guest || customer != guest) co_return;
    for (const OnWalkInAction& action : onWalkInActions)
        if (action.object) action.object->SetActive(action.setAsActive);
}

void OrderTarget::ActivateObjectsByItems(const std::vector<Ref<Item>>& items) {
    for (const auto& [shown, names] : objectsActivatedOnServe) {
        const auto isNamed = [&, &names = names](const Item* item) {
            // Items are matched by the name of their object, and a null entry matches nothing.
            return item && std::ranges::count(names, item->object->name) > 0;
        };
        // An entry without names is switched on even when `items` is empty. Nothing is switched
        // off here; that is left to `ResetObjectsSetByItems`.
        if (shown && (names.empty() || std::ranges::any_of(items, isNamed))) shown->SetActive(true);
    }
}

void OrderTarget::ResetObjectsSetByItems() {
    for (const ObjectActivatedByItem& entry : objectsActivatedOnServe) {
        if (entry.objectToSetActive) {
            entry.objectToSetActive->SetActive(false);
        } else {
            DebugManager::LogError(Concat("Objects Activated On Serve have null Object To Set Active (OrderTarget on ",
                                          object->name, ")"));
        }
    }
}
