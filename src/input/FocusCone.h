#pragma once

#include "engine/base/Math.h"

// The triangle in which a push of the stick looks for the next focus.
struct FocusCone {
    static constexpr float SIDE = 20;           // units of the world
    static constexpr float MAX_DEVIATION = 70;  // degrees between the push and the middle of what it may reach

    FocusCone(Vec2 apex, Vec2 push, float degreesWide);

    bool Reaches(Rect bounds) const;

    Vec2 apex, axis, left, right;
};
