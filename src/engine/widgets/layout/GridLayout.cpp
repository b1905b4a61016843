/*
 * Derives a column count from the settings or the object's width, and from it the extent of the
 * grid and the place of each cell. The row count follows from the columns, so the width has to be
 * settled before heights are asked for.
 */
#include "engine/widgets/layout/GridLayout.h"

#include "engine/data/Class.h"

template class Registered<GridLayout>;

void GridLayout::Describe(Class<GridLayout>& table) {
    table.Base<LayoutGroup>();
    table.Field<&GridLayout::cell>();
    table.Field<&GridLayout::spacing>();
    table.Field<&GridLayout::columns>();
    table.Field<&GridLayout::rows>();
}

SizeWish GridLayout::Wish(int axis) {
    const float size = Extent(std::ssize(Layout::ChildrenOf(*object)), axis) + padding.Total()[axis];
    const bool canNarrow = axis == 0 && columns <= 0 && rows <= 0;
    return {canNarrow ? std::min(size, cell.x + padding.Total().x) : size, size, 0};
}

void GridLayout::PlaceChildren(int axis, float start, float room) {
    const auto children = Layout::ChildrenOf(*object);
    const int count = std::ssize(children), across = ColumnsFor(count);
    start += (room - Extent(count, axis)) * AlignedShare(axis);
    for (int i = 0; i < count; ++i) {
        const int index = axis == 0 ? i % across : i / across;
        Layout::Place(*children[i], axis, start + index * (cell + spacing)[axis], cell[axis]);
    }
}

int GridLayout::ColumnsFor(int children) const {
    int across = columns;
    // Rounds up: 7 children in 3 rows need (7 + 2) / 3 = 3 columns.
    if (across <= 0 && rows > 0) across = (children + rows - 1) / rows;
    if (across <= 0) {
        // One spacing is added because n cells have only n - 1 gaps. A room of 320 with cells of
        // 100 and spacing 10 gives 330 / 110 = 3; the .001 keeps rounding from losing that third
        // column.
        const float room = object->Size().x - padding.Total().x + spacing.x;
        across = static_cast<int>(room / std::max(1.f, cell.x + spacing.x) + .001f);
    }
    return std::max(1, std::min(across, children));
}

float GridLayout::Extent(int children, int axis) const {
    // An empty grid would otherwise claim the width of one cell.
    if (children == 0) return 0;
    const int across = ColumnsFor(children);
    const int cells = axis == 0 ? across : (children + across - 1) / across;
    return cells * (cell + spacing)[axis] - spacing[axis];
}
