#pragma once

#include "engine/input/Input.h"
#include "engine/scene/Object.h"

class CursorReceiver;

// The free cursor, which the stick of the first player moves. While it is on, the module beside it makes it the
// pointer. A hand on the mouse puts it away.
class ControllerCursor : public Component {
public:
    void SetActive(bool on);
    void ToggleActive() { SetActive(!IsActive()); }
    bool IsActive() const { return object->IsActiveSelf(); }

    void SetPosition(Vec2 world) { object->SetPosition({world, object->Position().z}); }
    void ResetCursorPosition() { SetPosition({}); }
    void Move(Vec2 stick);  // by this frame's real time, within the view

    // What takes the press before all else: the receiver that came near last. May be none.
    Object* GetReceiver() const;
    void RegisterReceiver(CursorReceiver& receiver);
    void UnregisterReceiver(const CursorReceiver& receiver);

    float speed = 5;               // units a second, with the stick pushed fully
    float interactionRange = .3f;  // units from which a receiver is reached

    static void Describe(Class<ControllerCursor>& table);

protected:
    void OnFrame() override;

private:
    Vec2 _mouse;  // where it was left
    Ref<CursorReceiver> _currentReceiver;
};
