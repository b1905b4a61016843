#pragma once

#include "engine/input/Input.h"
#include "engine/scene/Object.h"

// Where a pointer is and what its button does in this frame.
struct PointerState {
    Vec2 position;       // screen pixels from the lower left
    bool hovers = true;  // false for a finger: it is nowhere while it is not held
    bool held = false;
    Vec2 wheel;
};

// A component that stands in for mouse and touch, such as a cursor that a controller moves.
class PointerSource {
public:
    virtual PointerState ReadPointer() = 0;

protected:
    ~PointerSource() = default;
};

// The one pointer of the interface.
class Pointer {
public:
    // The object of the topmost widget that takes the pointer at a screen point, or none.
    static Object* WidgetAt(Vec2 screenPoint);

    static bool IsOverInterface();  // as this frame's events found it, whatever their handlers did
    static Vec2 Position();
    static ButtonState Button();  // what presses: the left mouse button, the first finger, or that of the source

    // Both give up a press or drag that is under way.
    static void SetSource(PointerSource* source);  // none, or one that is destroyed: mouse and touch
    static void SetEnabled(bool enabled);

    // For the frame loop.
    static void Dispatch();
    static void Reset();
};
