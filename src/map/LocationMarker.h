#pragma once

#include "engine/scene/Component.h"

// A place on the map.
class LocationMarker : public Component {
public:
    enum class State { Locked, Unlocked, Current, Selected, Disabled, Visited };

    State state = State::Locked;
};
