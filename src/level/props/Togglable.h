#pragma once

#include <string_view>

#include "engine/scene/Component.h"

// A prop that level scripts switch by its object's name.
class Togglable : public Component {
public:
    virtual void Toggle(std::string_view newState) = 0;
    virtual void Reset() = 0;
};
