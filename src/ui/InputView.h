#pragma once

#include "engine/scene/Component.h"

// Base of everything that a controller can navigate: menus, popups, gameplays, bubbles.
class InputView : public Component {
public:
    virtual void Init() {}
};
