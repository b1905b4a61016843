#pragma once

#include "engine/widgets/layout/LayoutGroup.h"

// Children in cells of one size, row by row from the top left.
class GridLayout : public LayoutGroup {
public:
    SizeWish Wish(int axis) override;

    Vec2 cell{100, 100};
    Vec2 spacing;
    int columns = 0;  // 0: as many as `rows` needs, or without that as many as fit
    int rows = 0;

    static void Describe(Class<GridLayout>& table);

protected:
    void PlaceChildren(int axis, float start, float room) override;

private:
    int ColumnsFor(int children) const;
    float Extent(int children, int axis) const;
};
