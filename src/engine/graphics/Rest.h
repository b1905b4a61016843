#pragma once

#include <cstdint>

#include "engine/base/Math.h"

class Painter;

// Watches whether something stays in its place on the screen, so that it snaps to pixels then and glides otherwise.
class Rest {
public:
    // To be asked in every frame in which it is drawn. After a frame without, as between two shots, it is at rest.
    bool Holds(const Painter& painter, Rect area);

private:
    Rect _place;
    int64_t _drawnInFrame = -2, _restsFromFrame = 0;
};
