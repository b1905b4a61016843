#pragma once

#include <optional>

#include "engine/scene/Object.h"

class Painter;

// What the fade groups and masks on an object and above it make of its widgets.
struct Surroundings {
    static Surroundings Of(const Object& object);

    float alpha = 1;
    bool interactable = true;
    bool takesPointers = true;
    std::optional<Rect> clip;  // in the world
};

// A component that its canvas calls on, parents before children, for as long as both are enabled.
class Widget : public Component {
public:
    // Changes what holds for this object and everything below it.
    virtual void Enclose(Surroundings&) const {}

    // Sets sizes and places along one axis: 0 for x, then 1 for y.
    virtual void Arrange(int /*axis*/) {}

    // Brings its looks up to date, once a frame after layout.
    virtual void Refresh(const Surroundings&) {}

    virtual void Render(Painter&, const Surroundings&) {}
    virtual bool TakesPointerAt(Vec2 /*local*/) const { return false; }
};
