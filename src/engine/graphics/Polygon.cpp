#include "engine/graphics/Polygon.h"

Polygon::Polygon(std::initializer_list<Corner> given) : count(given.size()) { std::ranges::copy(given, corners); }

Rect Polygon::Bounds() const {
    Rect bounds{corners[0].at, corners[0].at};
    for (const Corner& corner : *this) bounds = bounds.Including(corner.at);
    return bounds;
}

void Polygon::ClipTo(Rect area) {
    for (const int axis : {0, 1}) {
        ClipAt(axis, area.min[axis], 1);
        ClipAt(axis, area.max[axis], -1);
    }
}

void Polygon::ClipAt(int axis, float limit, float keptSide) {
    const auto depth = [&](const Corner& corner) { return (corner.at[axis] - limit) * keptSide; };
    if (std::ranges::all_of(*this, [&](const Corner& corner) { return depth(corner) >= 0; })) return;

    const Polygon whole = *this;
    count = 0;
    for (int i = 0; i < whole.count && count < CAPACITY; ++i) {
        const Corner &from = whole.corners[i], &to = whole.corners[(i + 1) % whole.count];
        if (depth(from) >= 0) corners[count++] = from;
        if (depth(from) * depth(to) >= 0 || count == CAPACITY) continue;
        const float t = depth(from) / (depth(from) - depth(to));
        Corner& crossing = corners[count++];
        crossing = {Lerp(from.at, to.at, t), Lerp(from.source, to.source, t), Lerp(from.alpha, to.alpha, t)};
        crossing.at[axis] = limit;
    }
}
