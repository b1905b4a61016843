#pragma once

#include "engine/scene/Component.h"

class RaycastAccessorsGroup;
class SelectableObject;

// Names where each player's focus begins.
class AccessorsActivatorScript : public Component {
public:
    Ref<RaycastAccessorsGroup> accessorsRoot;
    std::vector<Ref<SelectableObject>> initialSlotsToActivate;  // by player; one without an entry gets no focus

    static void Describe(Class<AccessorsActivatorScript>& table);
};

// The kind that stands in the scene of a level.
class LevelAccessorsActivatorScript : public AccessorsActivatorScript {};
