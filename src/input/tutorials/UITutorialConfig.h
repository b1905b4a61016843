#pragma once

#include "engine/scene/Component.h"

// What the tutorials of menus and popups share.
class UITutorialConfig : public Component {
public:
    void Init() { initialized = true; }

    bool initialized = false;
};
