#pragma once

#include <array>

#include "engine/graphics/Drawable.h"
#include "engine/text/Label.h"
#include "engine/text/TextLayout.h"
#include "world/paths/StoryGrid.h"

// For developers: lies over a place, and shows the ways, what stands where along them, and the cells of the story grid.
class PathDrawing : public Drawable {
public:
    Rect Bounds() const override;  // everywhere
    void Draw(Painter& painter) override;

private:
    struct CellName {
        TextLayout layout;
        Label label;
    };

    void DrawGrid(Painter& painter, const StoryGrid& grid);

    std::array<CellName, StoryGrid::GRID_SIZE * StoryGrid::GRID_SIZE> _cellNames;  // row by row
};
