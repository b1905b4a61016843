#pragma once

#include "engine/scene/Object.h"

// What the pointer did. Positions are screen pixels from the lower left.
struct PointerEvent {
    Vec2 LocalIn(const Object& rectangle) const;  // the position in the space of an object below a canvas
    Vec2 LocalPressIn(const Object& rectangle) const;

    Vec2 position;
    Vec2 delta;  // since the last frame
    Vec2 pressPosition;
    Vec2 wheel;          // notches, to the right and up
    int clickCount = 1;  // 2 for a double click
    Ref<Object> target;  // the topmost widget under the pointer
};

// A component hears the pointer by implementing one of the following. An event goes to the nearest enabled one, from
// the topmost widget upwards.

class PressHandler {
public:
    virtual void OnPointerDown(const PointerEvent&) {}
    virtual void OnPointerUp(const PointerEvent&) {}  // after every down: wherever it is, or when a drag takes it
    virtual void OnClick(const PointerEvent&) {}      // after the up, when it came over the same handler

protected:
    ~PressHandler() = default;
};

// Unlike the others, these go to all handlers above the topmost widget.
class HoverHandler {
public:
    virtual void OnPointerEnter(const PointerEvent&) {}
    virtual void OnPointerExit(const PointerEvent&) {}

protected:
    ~HoverHandler() = default;
};

class DragHandler {
public:
    // A drag passes over those that do not want its direction, as long as another does.
    virtual bool WantsDragAlong(int /*axis*/) const { return true; }
    virtual bool DragsAtOnce() const { return false; }  // from the press on, without a threshold

    virtual void OnDragPossible(const PointerEvent&) {}  // at the press, to all handlers above it
    virtual void OnDragBegin(const PointerEvent&) {}
    virtual void OnDrag(const PointerEvent&) {}
    virtual void OnDragEnd(const PointerEvent&) {}

protected:
    ~DragHandler() = default;
};

class WheelHandler {
public:
    virtual void OnWheel(const PointerEvent&) = 0;

protected:
    ~WheelHandler() = default;
};
