#pragma once

#include <initializer_list>

#include "engine/base/Math.h"

// A small convex piece of a picture.
struct Polygon {
    struct Corner {
        Vec2 at;
        Vec2 source;  // a fraction of the picture, from its lower left
        float alpha = 1;
    };

    Polygon(std::initializer_list<Corner> given);  // at most four

    Corner* begin() { return corners; }
    Corner* end() { return corners + count; }
    const Corner* begin() const { return corners; }
    const Corner* end() const { return corners + count; }

    Rect Bounds() const;
    void ClipTo(Rect area);

    static constexpr int CAPACITY = 12;  // four corners, clipped twice
    Corner corners[CAPACITY];
    int count = 0;

private:
    void ClipAt(int axis, float limit, float keptSide);
};
