#pragma once

#include "engine/scene/Component.h"

// The skin of the interface, in the configuration scene.
class UIConfig : public Component {
public:
    void Init() {}
};
