#pragma once

#include "engine/widgets/layout/LayoutGroup.h"

// Children in one line.
class LineLayout : public LayoutGroup {
public:
    SizeWish Wish(int axis) override;

    float spacing = 0;
    bool controlWidth = false, controlHeight = false;  // children get the size they wish for, not the one they have
    bool stretchWidth = false, stretchHeight = false;  // spare room is shared out; controlled children grow into it

    static void Describe(Class<LineLayout>& table);

protected:
    explicit LineLayout(int axis) : _lineAxis(axis) {}

    void PlaceChildren(int axis, float start, float room) override;

private:
    bool Controls(int axis) const { return axis == 0 ? controlWidth : controlHeight; }
    std::vector<SizeWish> WishesOf(const std::vector<Object*>& children, int axis) const;
    SizeWish Total(const std::vector<SizeWish>& wishes, int axis) const;
    void PlaceInCell(Object& child, int axis, float start, float cell, const SizeWish& wish) const;

    int _lineAxis;
};

// From left to right.
class HorizontalLayout : public LineLayout {
public:
    HorizontalLayout() : LineLayout(0) {}
};

// From top to bottom.
class VerticalLayout : public LineLayout {
public:
    VerticalLayout() : LineLayout(1) {}
};
