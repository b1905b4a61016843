#pragma once

#include "engine/scene/Component.h"

// A panel in a level that tells what is asked of the player. Closed, it shows only its tab.
class ObjectivesUI : public Component {
public:
    void Open() { isOpen = true; }
    void Close() { isOpen = false; }

    bool isOpen = false;
};
