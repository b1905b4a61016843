/*
 * Paints pointers over the scenes to show what is linked to what. Draw begins with the story grid,
 * if there is one, and goes on with thin triangles from nodes to their neighbours, from targets
 * and spawn points to their nodes, and from target points to their targets and those of followers.
 * DrawGrid works in pixels and leaves its transform set, so Draw resets it before the pointers,
 * which are in units.
 */
#include "world/paths/PathDrawing.h"

#include "core/debug/MaterialManager.h"
#include "engine/base/Strings.h"
#include "engine/data/Class.h"
#include "engine/graphics/Painter.h"
#include "engine/scene/Scenes.h"
#include "level/timeline/SpawnPoint.h"
#include "world/paths/Node.h"
#include "world/paths/PathTarget.h"
#include "world/paths/TargetPoint.h"
#include "world/stations/OperativeTarget.h"

template class Registered<PathDrawing>;

namespace {

constexpr float THICKNESS = .08f;
constexpr Paint GRID{.color = {1, 1, 1, .5f}};

// A thin triangle that points at what something leads to.
void DrawPointer(Painter& painter, Vec2 from, Vec2 to, Color color) {
    const Vec2 along = (to - from).Normalized() * (THICKNESS / 2);
    // The base lies across the line, half the thickness to each side: from the origin towards (5,
    // 0) it runs from (0, .04) to (0, -.04).
    const Vec2 corners[] = {from + Vec2{-along.y, along.x}, from + Vec2{along.y, -along.x}, to};
    painter.DrawPolygon(corners, {.color = color});
}

void DrawPointer(Painter& painter, const Component& from, const Component* to, Color color) {
    if (to) DrawPointer(painter, from.object->Position().XY(), to->object->Position().XY(), color);
}

}  // namespace

Rect PathDrawing::Bounds() const {
    constexpr float FAR = 1e6f;
    return {{-FAR, -FAR}, {FAR, FAR}};
}

void PathDrawing::Draw(Painter& painter) {
    if (const auto* grid = Scenes::Find<StoryGrid>()) DrawGrid(painter, *grid);
    painter.SetTransform({});
    // A link that both ends hold shows as two pointers, one from each node, and a one-sided link
    // as a single one.
    for (const Node* node : Scenes::FindAll<Node>())
        for (const Dir dir : DIRS) DrawPointer(painter, *node, node->Neighbour(dir), node->GetTypeColor());
    for (const auto* target : Scenes::FindAll<PathTarget>())
        DrawPointer(painter, *target, target->node, target->DebugMaterial());
    for (const auto* start : Scenes::FindAll<SpawnPoint>())
        DrawPointer(painter, *start, start->SpawnNode(), MaterialManager::GREEN);
    for (const auto* point : Scenes::FindAll<TargetPoint>()) {
        DrawPointer(painter, *point, point->target, MaterialManager::RED);
        for (const OperativeTarget* other : point->followerTargets)
            DrawPointer(painter, *point, other, MaterialManager::GREY);
    }
}

// In pixels, as names are laid out in them.
void PathDrawing::DrawGrid(Painter& painter, const StoryGrid& grid) {
    constexpr int SIDE = StoryGrid::GRID_SIZE;
    constexpr Vec2 CELL = StoryGrid::FIELD_SIZE * PIXELS_PER_UNIT;
    painter.SetTransform(grid.object->WorldMatrix() * Affine{{1 / PIXELS_PER_UNIT, 0}, {0, 1 / PIXELS_PER_UNIT}, {}});

    for (int row = 0; row < SIDE; ++row) {
        for (int column = 0; column < SIDE; ++column) {
            auto& [layout, label] = _cellNames[row * SIDE + column];
            // Laid out on the first draw and kept from then on. Rows and columns count from 0, so
            // row 1 and column 2 give "C2".
            if (layout.Text().empty()) layout = TextLayout(Concat(std::string(1, 'A' + column), row + 1), {.size = 20});
            const Rect cell = Rect::Around(StoryGrid::CellCenter(column, row) * PIXELS_PER_UNIT, CELL);
            // Each cell draws two of its sides and its neighbours supply the others, so the last
            // row and column have no line at their far sides.
            painter.DrawLine(cell.min, {cell.min.x, cell.max.y}, 1, GRID);
            painter.DrawLine(cell.min, {cell.max.x, cell.min.y}, 1, GRID);
            label.Draw(painter, layout, cell, {.color = GRID.color});
        }
    }
}
