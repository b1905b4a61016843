#pragma once

#include <memory>

#include "engine/base/Ref.h"
#include "engine/input/VirtualDevices.h"

class Object;
class SelectableObject;

// A player's controller, through the whole device layer: the stick brings the focus to what is meant, and A presses it.
// That lasts for several frames.
class Thumbs {
public:
    explicit Thumbs(int player);

    void Press(const Object& target);
    void Confirm();  // whatever has the focus
    bool Move();     // before each frame; answers whether a press is under way

private:
    void Set(float right, float up, float button) const;

    int _player;
    std::shared_ptr<VirtualDevices> _devices;
    std::shared_ptr<VirtualController> _controller;
    Ref<SelectableObject> _target;
    bool _isHeld = false;
};
