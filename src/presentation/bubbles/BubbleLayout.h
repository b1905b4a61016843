#pragma once

#include <span>

#include "engine/base/Math.h"

// A bubble as the layout sees it, in the canvas's space.
struct BubblePlace {
    Rect rect;          // what it covers: first where it would like to be, then where it goes
    float anchorX = 0;  // of the point it talks from
    bool canBePushed = true;
    bool settled = false;  // it has made room for a neighbour
};

// Brings the bubbles inside `area` and clear of each other and of the obstacles, as far as they have room there.
// The oldest comes first.
// Neighbours give way sideways; one that is then still covered goes to the nearest free place, also above the others.
void LayOutBubbles(std::span<BubblePlace> places, Rect area, std::span<const Rect> obstacles = {});
