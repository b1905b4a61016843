#pragma once

#include <vector>

#include "engine/base/Math.h"

class InputView;
class SelectableObject;

// The triangle in which a push of the stick looks for the next focus.
struct FocusCone {
    static constexpr float SIDE = 20;           // units of the world
    static constexpr float MAX_DEVIATION = 70;  // degrees between the push and the middle of what it may reach

    FocusCone(Vec2 apex, Vec2 push, float degreesWide);

    bool Reaches(Rect bounds) const;

    // The nearest in the first of the view's ever wider cones that reaches anything; may be none. A row that has been
    // scrolled out of sight is only reached from its own list.
    static SelectableObject* FindNext(const InputView& view, const SelectableObject& from, Vec2 push,
                                      std::vector<SelectableObject*> candidates);

    Vec2 apex, axis, left, right;
};
