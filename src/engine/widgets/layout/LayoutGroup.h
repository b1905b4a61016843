#pragma once

#include "engine/text/TextLayout.h"
#include "engine/widgets/Widget.h"
#include "engine/widgets/layout/Layout.h"

// Places the children of its object by their sizes, not their scales. While it is disabled they stay where they are.
class LayoutGroup : public Widget {
public:
    virtual SizeWish Wish(int axis) = 0;
    void Arrange(int axis) final;

    Margins padding;
    TextAlignment align = TextAlignment::Center;

    static void Describe(Class<LayoutGroup>& table);

protected:
    // Within `room`, which begins `start` from the left or top edge.
    virtual void PlaceChildren(int axis, float start, float room) = 0;

    float AlignedShare(int axis) const;  // of spare room, what lies to the left of the children or above them
};
