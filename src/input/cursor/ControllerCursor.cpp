#include "input/cursor/ControllerCursor.h"

#include "core/M.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "input/cursor/CursorReceiver.h"
#include "presentation/camera/CameraManager.h"

template class Registered<ControllerCursor>;

void ControllerCursor::Describe(Class<ControllerCursor>& table) {
    table.Field<&ControllerCursor::speed>();
    table.Field<&ControllerCursor::interactionRange>();
}

void ControllerCursor::SetActive(bool on) {
    if (on == IsActive()) return;
    object->SetActive(on);
    _mouse = Input::MousePosition();
}

// In a close view it is as quick on the screen as in a wide one.
void ControllerCursor::Move(Vec2 stick) {
    SetPosition(object->Position().XY() + stick * speed * M::CM()->sceneScale * Time::RealDelta());
    CameraManager::ClampToBoundaries(*object, *M::CM()->MainCamera(), 0);
}

Object* ControllerCursor::GetReceiver() const {
    return _currentReceiver && _currentReceiver->IsActive() ? _currentReceiver->object : nullptr;
}

void ControllerCursor::RegisterReceiver(CursorReceiver& receiver) { _currentReceiver = &receiver; }

void ControllerCursor::UnregisterReceiver(const CursorReceiver& receiver) {
    if (_currentReceiver == &receiver) _currentReceiver = nullptr;
}

void ControllerCursor::OnFrame() {
    if (Input::MousePosition() != _mouse || Input::Mouse().held) SetActive(false);
}
