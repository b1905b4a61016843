#pragma once

#include "level/props/Togglable.h"

// Switches a list of other objects on and off.
class ObjectTogglable : public Togglable {
public:
    // "1" is on and any other number off; no text is the opposite of this togglable's own object.
    void Toggle(std::string_view newState) override;
    void Reset() override;  // it needs no children of its own

    std::vector<Ref<Object>> objectsToToggle;

    static void Describe(Class<ObjectTogglable>& table);
};
