#pragma once

#include "engine/base/Ref.h"

class Object;
class SelectableObject;

// A player's controller: the stick brings the focus to what is meant, and a face button presses it. That lasts for
// several frames.
class Thumbs {
public:
    explicit Thumbs(int player) : _player(player) {}

    void Press(const Object& target);
    bool Move();  // before each frame; answers whether a press is under way

private:
    void Set(float right, float up, float button) const;

    int _player;
    Ref<SelectableObject> _target;
    bool _isHeld = false;
};
