#pragma once

#include <vector>

#include "engine/base/Math.h"

// Where people stand at something, and how they get there; in the space of that thing's object.
struct Spot {
    Vec2 at;
    std::vector<Vec2> via;  // corners on the way from the nearest walkway, for going round furniture
};
