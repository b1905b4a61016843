#pragma once

#include "engine/widgets/pointer/Pointer.h"

// The free cursor, which the stick of the first player moves. While it is on it is the pointer, in the world and on the
// interface, and the confirm button presses it. A hand on the mouse puts it away.
class ControllerCursor : public Component, public PointerSource {
public:
    void SetActive(bool on);
    bool IsOn() const { return object->IsActiveSelf(); }

    void SetPosition(Vec2 world) { object->SetPosition({world, object->Position().z}); }
    void Move(Vec2 stick);  // by this frame's real time, within the view

    PointerState ReadPointer() override;

    float speed = 5;  // units a second, with the stick pushed fully

    static void Describe(Class<ControllerCursor>& table);

protected:
    void OnFrame() override;

private:
    Vec2 _mouse;             // where it was left
    bool _mayPress = false;  // not by the press that has brought it out
};
