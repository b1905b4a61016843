#pragma once

#include <vector>

#include "engine/base/Math.h"

// Where the buttons of a sequence lie: each in a chunk of its own of a grid over the field, chosen by chance.
struct ButtonSequenceGrid {
    ButtonSequenceGrid(int buttons, Vec2 fieldSize);

    std::vector<Vec2> Scatter(int buttons, Vec2 buttonSize) const;  // from the field's middle; buttons never overlap

    int columns, rows;  // about two chunks for each button
    Vec2 chunk;
};
