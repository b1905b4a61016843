#pragma once

#include "engine/scene/Object.h"

// How much room an object wants along one axis.
struct SizeWish {
    float least = 0;
    float preferred = 0;
    float flexible = 0;  // its share of what is left over
};

// Layouts and fits are applied every frame before drawing, but not below a disabled canvas. Axis 0 is x and 1 is y;
// all widths are settled before any height, so that a text knows where it wraps.
class Layout {
public:
    // Lays out an object and everything below it now, shown or not.
    static void Apply(Object& object);

    // From its layout, else its graphic; a `LayoutWish` has the last word.
    static SizeWish WishOf(Object& object, int axis);

    // For whoever arranges children.
    static std::vector<Object*> ChildrenOf(const Object& parent);  // the active ones that are not ignored
    static float OwnSize(Object& object, int axis);                // after its content fit, if it has one
    static void Resize(Object& object, int axis, float size);
    static void Place(Object& child, int axis, float start, float size);  // from the parent's left or top edge
};
