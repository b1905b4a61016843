#include "input/slots/SelectableSlot.h"

#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "input/SelectableStation.h"

template class Registered<SelectableStation>;
template class Registered<SelectableSlot>;
template class Registered<SelectableSlotRaycastAccessor>;
template class Registered<RaycastAccessorsGroup>;

void SelectableSlot::Describe(Class<SelectableSlot>& table) { table.Field("stations", &SelectableSlot::stations); }

SelectableObject* SelectableSlot::GetActiveStation() const {
    for (SelectableObject* station : stations)
        if (station && station->CheckIfActive()) return station;
    return nullptr;
}

void SelectableSlotRaycastAccessor::Describe(Class<SelectableSlotRaycastAccessor>& table) {
    table.Base<SelectableObject>();
    table.Field("slot", &SelectableSlotRaycastAccessor::slot);
    table.Field("group", &SelectableSlotRaycastAccessor::group);
}

void RaycastAccessorsGroup::Describe(Class<RaycastAccessorsGroup>& table) {
    table.Field("accessorsWithinGroup", &RaycastAccessorsGroup::accessorsWithinGroup);
}

void RaycastAccessorsGroup::Init() {
    for (SelectableSlotRaycastAccessor* accessor : accessorsWithinGroup) {
        if (accessor) {
            accessor->group = this;
        } else {
            DebugManager::LogWarning("Raycast accessor group: " + object->name + " contains null");
        }
    }
}
