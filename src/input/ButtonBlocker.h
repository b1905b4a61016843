#pragma once

#include "engine/scene/Component.h"

// Swallows every click but the one that a tutorial waits for.
class ButtonBlocker : public Component {
public:
    void Hide();
};
