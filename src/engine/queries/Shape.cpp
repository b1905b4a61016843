#include "engine/queries/Shape.h"

#include <limits>

namespace {

// Whether there is a gap between two parallelograms, seen along a side of one of them. A place that is no
// number lies apart from everything.
bool AreApartAlong(Vec2 side, const Shape& a, const Shape& b) {
    const auto reach = [&](const Shape& s) { return std::abs(Cross(side, s.across)) + std::abs(Cross(side, s.up)); };
    return !(std::abs(Cross(side, b.center - a.center)) <= reach(a) + reach(b));
}

bool BoxesOverlap(const Shape& a, const Shape& b) {
    return std::ranges::none_of(std::array{a.across, a.up, b.across, b.up},
                                [&](Vec2 side) { return AreApartAlong(side, a, b); });
}

float DistanceToSide(Vec2 point, Vec2 middle, Vec2 half) {
    const float along = std::clamp(Dot(point - middle, half) / Dot(half, half), -1.f, 1.f);
    return (point - middle - half * along).Length();
}

float DistanceToCore(const Shape& shape, Vec2 point) {
    if (!shape.HasSides()) return (point - shape.center).Length();
    if (BoxesOverlap(shape, Shape::Circle(point, 0))) return 0;
    return std::min({DistanceToSide(point, shape.center + shape.up, shape.across),
                     DistanceToSide(point, shape.center - shape.up, shape.across),
                     DistanceToSide(point, shape.center + shape.across, shape.up),
                     DistanceToSide(point, shape.center - shape.across, shape.up)});
}

}  // namespace

Rect Shape::Bounds() const {
    const Vec2 reach{std::abs(across.x) + std::abs(up.x) + radius, std::abs(across.y) + std::abs(up.y) + radius};
    return {center - reach, center + reach};
}

bool Shape::Overlaps(const Shape& other) const {
    if (HasSides() && other.HasSides()) return BoxesOverlap(*this, other);
    const float gap = HasSides() ? DistanceToCore(*this, other.center) : DistanceToCore(other, center);
    return gap <= radius + other.radius;
}
