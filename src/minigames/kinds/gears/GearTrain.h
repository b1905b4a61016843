#pragma once

#include <vector>

#include "engine/base/Math.h"

enum class RotationState { NotRotating, RightRotation, LeftRotation };

// A toothed wheel, as far as others can feel it.
struct Cog {
    Vec2 center;
    float outline = 0;  // the radius with its teeth
    float body = 0;     // without them
};

bool Mesh(const Cog& one, const Cog& other);     // their teeth reach each other
bool Collide(const Cog& one, const Cog& other);  // the teeth of one are within the other's body

// What happens when the first cog is turned to the right.
struct GearTrain {
    static GearTrain Drive(const std::vector<Cog>& cogs);

    std::vector<RotationState> turns;  // of each cog, as it is first driven
    bool jams = false;                 // two that mesh would have to turn the same way
};
