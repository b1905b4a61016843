#pragma once

#include <array>
#include <optional>

#include "engine/base/Math.h"

// An area of the world: a box has sides and no radius, a circle a radius and no sides, a point neither.
struct Shape {
    static Shape Circle(Vec2 center, float radius) { return {center, {}, {}, std::max(radius, 0.f)}; }

    Rect Bounds() const;
    bool Overlaps(const Shape& other) const;  // touching counts

    bool HasSides() const { return Cross(across, up) != 0; }
    bool IsEmpty() const { return !HasSides() && radius <= 0; }

    Vec2 center;
    Vec2 across, up;  // from the centre to the middles of two neighbouring sides
    float radius = 0;
};
