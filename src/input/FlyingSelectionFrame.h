#pragma once

#include "engine/scene/Object.h"

class SelectableObject;

// Shows one player's focus.
class FlyingSelectionFrame : public Component {
public:
    void SetTarget(Ref<SelectableObject> focus) { target = focus; }

    Ref<SelectableObject> target;
    Color color;
};
