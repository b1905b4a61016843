#pragma once

#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Ref.h"
#include "engine/input/VirtualDevices.h"

class Object;
class SelectableObject;

// A player's controller, through the whole device layer. What it is told lasts for several frames.
class Thumbs {
public:
    enum class Pace { Instant, Average };  // an average person presses or pushes at most four times a second

    explicit Thumbs(int player, Pace pace = Pace::Instant);

    void Press(const Object& target);   // the stick brings the focus there, and A presses it
    void Confirm();                     // whatever has the focus
    void Lean(Vec2 way, bool presses);  // for a quarter of a second, where the stick leads somebody
    bool Move();                        // before each frame; answers whether anything of this is under way

    // The stick leads the free cursor through places of the screen, in pixels. A is pressed at the first and let go at
    // the last. The eye is late, no point is hit exactly, and one single press in six goes wrong.
    void Trace(std::vector<Vec2> places);

private:
    bool MoveFocus();
    void MoveCursor();
    void Hold(Vec2 stick, bool button);
    void Set(Vec2 stick, bool button);

    int _player;
    Pace _pace;
    std::shared_ptr<VirtualDevices> _devices;
    std::shared_ptr<VirtualController> _controller;
    bool _isHeld = false;
    float _left = 0;  // seconds to hold it, or to rest after that

    Ref<SelectableObject> _target;
    std::vector<Vec2> _places;
    std::vector<Vec2> _seen;  // where the cursor was of late
    int _traces = 0;
};
