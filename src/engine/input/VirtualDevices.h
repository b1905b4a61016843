#pragma once

#include "engine/base/Math.h"
#include "engine/input/Bindings.h"

struct _SDL_Joystick;

// Hands for what has to pass through the whole device layer: controllers that the system library makes up, and a
// finger. `RealDevices::TakeAll` brings what they have done into the game. Everything else is quicker told with
// `ScriptedDevice`.
class VirtualDevices {
public:
    VirtualDevices();  // opens the device layer, without the controllers of this machine
    ~VirtualDevices();
    VirtualDevices(const VirtualDevices&) = delete;
    VirtualDevices& operator=(const VirtualDevices&) = delete;

    static void Touch(Vec2 position);  // in pixels of the screen, from its lower left corner
    static void Lift(Vec2 position);
};

class VirtualController {
public:
    explicit VirtualController(int model);  // from 1 to 4; two of one model cannot be told apart
    ~VirtualController();                   // pulls it out
    VirtualController(const VirtualController&) = delete;
    VirtualController& operator=(const VirtualController&) = delete;

    void Move(Pad part, float value);  // 1 and 0 for a button, from -1 to 1 for a stick

private:
    int _id;
    _SDL_Joystick* _joystick;
};
