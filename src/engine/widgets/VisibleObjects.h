#pragma once

#include <string>
#include <vector>

#include "engine/scene/Object.h"

// An object of the interface that a player can see now.
struct VisibleObject {
    Object* object = nullptr;
    Rect onScreen;     // pixels from the lower left, cut to its masks and to the screen
    std::string text;  // what it says, without colour tags
};

// The objects that show a graphic, on themselves or below, or take the pointer; in the order in which they are drawn.
// Nothing below a disabled canvas or a group at alpha 0 counts.
std::vector<VisibleObject> VisibleObjects();
