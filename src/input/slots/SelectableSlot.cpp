/*
 * Passes selection and input to whichever station of a slot is active at the moment. Players enter
 * through Select, directly or by way of the accessor's OnHover, and the slot remembers them
 * together with the station it selected. After a frame it compares that station with the active
 * one and moves the players over if it has changed. Buttons do not use the remembered station but
 * look the active one up anew.
 */
#include "input/slots/SelectableSlot.h"

#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"

template class Registered<SelectableSlot>;
template class Registered<SelectableSlotRaycastAccessor>;
template class Registered<RaycastAccessorsGroup>;

void SelectableSlot::Describe(Class<SelectableSlot>& table) {
    table.Field<&SelectableSlot::selectableObjects>();
    table.Field<&SelectableSlot::accessor>();
}

SelectableObject* SelectableSlot::GetActiveStation() const {
    for (SelectableObject* station : selectableObjects)
        if (station && station->CheckIfActive()) return station;
    return nullptr;
}

void SelectableSlot::Select(int playerId) {
    // Noted before the search, so that a player who comes while no station is active is still
    // handed on by OnAfterFrame once there is one.
    _players.insert(playerId);
    _selected = GetActiveStation();
    if (!_selected) return;
    _selected->Select(playerId);
    if (accessor) accessor->object->SetActive(true);
}

void SelectableSlot::Deselect(int playerId) {
    _players.erase(playerId);
    // Goes to the station that was selected, which may no longer be the active one. It stays
    // remembered, as other players may still be on it.
    if (_selected) _selected->OnDeselect(playerId);
}

Object* SelectableSlot::GetInteractionGameObject(ActionButtonType button) const {
    const SelectableObject* const station = GetActiveStation();
    return station ? station->GetInteractionGameObject(button) : nullptr;
}

bool SelectableSlot::TryHandleButtonEvent(ActionButtonType button, ActionButtonEventType event) {
    SelectableObject* const station = GetActiveStation();
    return station && station->TryHandleButtonEvent(button, event);
}

bool SelectableSlot::TryHandleDirection(AxisDirection direction, AxisDirection previous, ActionButtonEventType event) {
    // Stations that are not active are asked too, in list order, until one accepts.
    return std::ranges::any_of(selectableObjects, [&](SelectableObject* station) {
        return station && station->TryHandleDirection(direction, previous, event);
    });
}

void SelectableSlot::OnAfterFrame() {
    if (_players.empty() || _selected == GetActiveStation()) return;
    // A copy, because Deselect and Select change the set that would be walked. All leave before
    // anyone enters, since Select replaces _selected: with players 1 and 2 and a change from A to
    // B, player 2 would otherwise be deselected from B.
    const std::set<int> players = _players;
    for (const int player : players) Deselect(player);
    for (const int player : players) Select(player);
}

void SelectableSlotRaycastAccessor::Describe(Class<SelectableSlotRaycastAccessor>& table) {
    table.Base<SelectableObject>();
    table.Field<&SelectableSlotRaycastAccessor::slot>();
    table.Field<&SelectableSlotRaycastAccessor::group>();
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
    return spot ? spot->GetInteractionGameObject(button) : nullptr;
}

SelectableSlot* SelectableSlotRaycastAccessor::GetSelectableSlot() const {
    if (!slot) DebugManager::LogError(object->name + ": Associated selectable slot not assigned");
    return slot;
}

void RaycastAccessorsGroup::Describe(Class<RaycastAccessorsGroup>& table) {
    table.Field<&RaycastAccessorsGroup::accessorsWithinGroup>();
}

void RaycastAccessorsGroup::Init() {
    // Gives the members their way back to the group; an accessor listed in two groups keeps the
    // one whose Init ran last.
    for (SelectableSlotRaycastAccessor* accessor : accessorsWithinGroup) {
        if (accessor) {
            accessor->group = this;
        } else {
            DebugManager::LogWarning("Raycast accessor group: " + object->name + " contains null");
        }
    }
}
