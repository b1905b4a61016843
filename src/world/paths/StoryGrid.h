#pragma once

#include "engine/scene/Component.h"

// The cells, "A1" to "Z26", by which scripts name places. Its object's placement moves, turns and scales them all.
class StoryGrid : public Component {
public:
    static constexpr int GRID_SIZE = 26;
    static constexpr Vec2 FIELD_SIZE{1.2f, 1.2f};
    static constexpr Vec2 TOP_LEFT = FIELD_SIZE * Vec2{-.5f, .75f} * GRID_SIZE;

    // In the grid's own space. Both count from 0, and rows go downwards.
    static constexpr Vec2 CellCenter(int column, int row) {
        return TOP_LEFT + FIELD_SIZE * Vec2{column + .5f, -(row + .5f)};
    }
};
