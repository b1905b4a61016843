#include "input/slots/SelectableSlot.h"

#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"

template class Registered<SelectableSlot>;
template class Registered<SelectableSlotRaycastAccessor>;
template class Registered<RaycastAccessorsGroup>;

void SelectableSlot::Describe(Class<SelectableSlot>& table) {
    table.Field("selectableObjects", &SelectableSlot::selectableObjects);
}

SelectableObject* SelectableSlot::GetActiveStation() const {
    for (SelectableObject* station : selectableObjects)
        if (station && station->CheckIfActive()) return station;
    return nullptr;
}

void SelectableSlot::Select(int playerId) {
    _players.insert(playerId);
    _selected = GetActiveStation();
    if (_selected) _selected->Select(playerId);
}

void SelectableSlot::Deselect(int playerId) {
    _players.erase(playerId);
    if (_selected) _selected->OnDeselect(playerId);
}

void SelectableSlot::OnAfterFrame() {
    if (_players.empty() || _selected == GetActiveStation()) return;
    const std::set<int> players = _players;
    for (const int player : players) Deselect(player);
    for (const int player : players) Select(player);
}

void SelectableSlotRaycastAccessor::Describe(Class<SelectableSlotRaycastAccessor>& table) {
    table.Base<SelectableObject>();
    table.Field("slot", &SelectableSlotRaycastAccessor::slot);
    table.Field("group", &SelectableSlotRaycastAccessor::group);
}

void SelectableSlotRaycastAccessor::OnCreated() { object->layer = Layer::Accessors; }

bool SelectableSlotRaycastAccessor::IsActive() const {
    return SelectableObject::IsActive() && slot && slot->GetActiveStation();
}

void SelectableSlotRaycastAccessor::OnHover(int playerId) {
    if (slot) slot->Select(playerId);
}

void SelectableSlotRaycastAccessor::OnDeselect(int playerId) {
    if (slot) slot->Deselect(playerId);
}

Object* SelectableSlotRaycastAccessor::GetInteractionGameObject(ActionButtonType button) const {
    const SelectableSlot* const spot = GetSelectableSlot();
    const SelectableObject* const station = spot ? spot->GetActiveStation() : nullptr;
    return station ? station->GetInteractionGameObject(button) : nullptr;
}

SelectableSlot* SelectableSlotRaycastAccessor::GetSelectableSlot() const {
    if (!slot) DebugManager::LogError(object->name + ": Associated selectable slot not assigned");
    return slot;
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
