#pragma once

#include <set>

#include "input/SelectableObject.h"

class RaycastAccessorsGroup;
class SelectableSlotRaycastAccessor;

// A spot of a place at which, from level to level, one of several stations stands; there its accessor has the focus. Or
// a place on the map, or a level in the bar.
class SelectableSlot : public Component {
public:
    SelectableObject* GetActiveStation() const;  // the first that takes input now; may be none

    void Select(int playerId);  // the active station, and every one that takes its turn until the player goes on
    void Deselect(int playerId);

    // For whatever has the focus in the slot's place. A push is offered to all of its stations.
    Object* GetInteractionGameObject(ActionButtonType button) const;
    bool TryHandleButtonEvent(ActionButtonType button, ActionButtonEventType event);
    bool TryHandleDirection(AxisDirection direction, AxisDirection previous, ActionButtonEventType event);

    std::vector<Ref<SelectableObject>> selectableObjects;
    Ref<SelectableSlotRaycastAccessor> accessor;  // is shown with the first selection; may be none

    static void Describe(Class<SelectableSlot>& table);

protected:
    void OnAfterFrame() override;

private:
    Ref<SelectableObject> _selected;
    std::set<int> _players;
};

// Stands for a slot when the focus moves, and passes on what it gets. It has a box collider, on a layer that taps
// ignore.
class SelectableSlotRaycastAccessor : public SelectableObject {
public:
    bool IsActive() const override;
    void OnHover(int playerId) override;
    void OnDeselect(int playerId) override;
    Object* GetInteractionGameObject(ActionButtonType button) const override;
    SelectableSlot* GetSelectableSlot() const;

    Ref<SelectableSlot> slot;
    Ref<RaycastAccessorsGroup> group;

    static void Describe(Class<SelectableSlotRaycastAccessor>& table);

protected:
    void OnCreated() override;
};

// Ties accessors together: a search that begins at one of them finds no others.
class RaycastAccessorsGroup : public Component {
public:
    void Init();

    std::vector<Ref<SelectableSlotRaycastAccessor>> accessorsWithinGroup;

    static void Describe(Class<RaycastAccessorsGroup>& table);
};
