#pragma once

#include "engine/scene/Component.h"

// Points at what to do next when the player hesitates.
class HintManager : public Component {
public:
    void DisableHints() {}  // hides the hint that is shown
    void EnableHints() {}
    void ToggleHints(bool enabled);  // the player's choice, which the profile keeps
};
