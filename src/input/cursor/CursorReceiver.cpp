#include "input/cursor/CursorReceiver.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "engine/queries/Collider.h"
#include "input/InputManager.h"
#include "input/cursor/ControllerCursor.h"

template class Registered<CursorReceiver>;

bool CursorReceiver::IsActive() const {
    const Collider* const area = object->Get<Collider>();
    return area && area->IsActiveAndEnabled();
}

bool CursorReceiver::CheckIfInCursorRange() const {
    const ControllerCursor& cursor = *M::IN()->controllerCursor;
    const Vec2 place = cursor.object->Position().XY();
    return (Needed(object->Get<Collider>()).ClosestPointOfBounds(place) - place).Length() <= cursor.interactionRange;
}

void CursorReceiver::OnFrame() {
    ControllerCursor* const cursor = M::IN() ? M::IN()->controllerCursor.Get() : nullptr;
    if (!cursor || !IsActive()) return;
    CheckIfInCursorRange() ? cursor->RegisterReceiver(*this) : cursor->UnregisterReceiver(*this);
}
