#pragma once

#include "input/SelectableObject.h"

class RaycastAccessorsGroup;

// A spot of a place at which, from level to level, one of several stations stands.
class SelectableSlot : public Component {
public:
    SelectableObject* GetActiveStation() const;  // the first that takes input now; may be none

    std::vector<Ref<SelectableObject>> stations;

    static void Describe(Class<SelectableSlot>& table);
};

// Stands for a slot when the focus moves: a box collider on the accessors' layer.
class SelectableSlotRaycastAccessor : public SelectableObject {
public:
    Ref<SelectableSlot> slot;
    Ref<RaycastAccessorsGroup> group;

    static void Describe(Class<SelectableSlotRaycastAccessor>& table);
};

// Ties accessors together: a search that begins at one of them finds no others.
class RaycastAccessorsGroup : public Component {
public:
    void Init();

    std::vector<Ref<SelectableSlotRaycastAccessor>> accessorsWithinGroup;

    static void Describe(Class<RaycastAccessorsGroup>& table);
};
