#include "engine/base/Math.h"

Affine Affine::Of(Vec2 position, float degrees, Vec2 scale) {
    if (degrees == 0) return {{scale.x, 0}, {0, scale.y}, position};
    const float cos = std::cos(degrees * RADIANS_PER_DEGREE);
    const float sin = std::sin(degrees * RADIANS_PER_DEGREE);
    return {Vec2{cos, sin} * scale.x, Vec2{-sin, cos} * scale.y, position};
}

Affine Affine::Inverse() const {
    const float determinant = Determinant();
    if (determinant == 0) return {{}, {}, {}};
    Affine inverse{Vec2{yAxis.y, -xAxis.y} / determinant, Vec2{-yAxis.x, xAxis.x} / determinant, {}};
    inverse.origin = -inverse.Direction(origin);
    return inverse;
}

Rect Affine::Bounds(Rect inner) const {
    const Vec2 first = *this * inner.min;
    return Rect{first, first}
        .Including(*this * inner.max)
        .Including(*this * Vec2{inner.min.x, inner.max.y})
        .Including(*this * Vec2{inner.max.x, inner.min.y});
}

Vec3 MoveTowards(Vec3 from, Vec3 to, float step) {
    const float distance = (to - from).Length();
    return distance <= step || distance == 0 ? to : from + (to - from) * (step / distance);
}

float WrapDegrees(float degrees) {
    const float wrapped = degrees - 360 * std::floor(degrees / 360);
    return wrapped < 360 ? wrapped : 0;
}
