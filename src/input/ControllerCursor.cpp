#include "input/ControllerCursor.h"

#include "core/M.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/graphics/Camera.h"
#include "presentation/camera/CameraManager.h"

template class Registered<ControllerCursor>;

void ControllerCursor::Describe(Class<ControllerCursor>& table) { table.Field("speed", &ControllerCursor::speed); }

void ControllerCursor::SetActive(bool on) {
    if (on == IsOn()) return;
    object->SetActive(on);
    Pointer::SetSource(on ? this : nullptr);
    _mouse = Input::MousePosition();
    _mayPress = false;
}

void ControllerCursor::Move(Vec2 stick) {
    SetPosition(object->Position().XY() + stick * speed * Time::RealDelta());
    CameraManager::ClampToBoundaries(*object, *M::CM()->MainCamera(), 0);
}

PointerState ControllerCursor::ReadPointer() {
    const bool held = Input::Button("JoystickButton0").held;
    _mayPress |= !held;
    return {.position = M::CM()->MainCamera()->WorldToScreen(object->Position().XY()), .held = held && _mayPress};
}

void ControllerCursor::OnFrame() {
    if (Input::MousePosition() != _mouse || Input::Mouse().held) SetActive(false);
}
