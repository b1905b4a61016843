#pragma once

#include <vector>

#include "engine/base/Math.h"

// Where people stand at something, and how they get there; in the space of that thing's object.
struct Spot {
    Vec2 at;
    std::vector<Vec2> via;  // corners on the way from the nearest walkway, for going round furniture
};

// For the table of a class that has a `spot`.
template <template <class> class Table, class Owner>
void DescribeSpot(Table<Owner>& table) {
    table.Field("spot", [](Owner& owner) -> Vec2& { return owner.spot.at; });
    table.Field("via", [](Owner& owner) -> std::vector<Vec2>& { return owner.spot.via; });
}
