#pragma once

#include "level/props/Togglable.h"

// Switches its own object on and off.
class SimpleTogglable : public Togglable {
public:
    void Toggle(std::string_view newState) override;  // "0" is off, any other number on, and no text the other way
    void Reset() override;

    bool initState = true;

    static void Describe(Class<SimpleTogglable>& table);
};
