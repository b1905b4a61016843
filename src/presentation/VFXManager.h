#pragma once

#include "engine/scene/Component.h"

// Pulses the stations that operatives are sent to.
class VFXManager : public Component {
public:
    void Init() {}
};
