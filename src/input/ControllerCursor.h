#pragma once

#include "engine/scene/Object.h"

// The free cursor that a controller moves.
class ControllerCursor : public Component {
public:
    void SetActive(bool on) { object->SetActive(on); }
    bool IsOn() const { return object->IsActiveSelf(); }

    void SetPosition(Vec2 world) { object->SetPosition({world, object->Position().z}); }
    void Move(Vec2 stick);        // by this frame's time
    Object* GetReceiver() const;  // what a press would click; may be none

    float speed = 9;  // units a second, with the stick pushed fully
};
