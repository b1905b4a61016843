#include "input/cursor/ReticleCursorInputModule.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Bindings.h"
#include "input/InputManager.h"
#include "input/PlayerController.h"
#include "presentation/camera/CameraManager.h"

template class Registered<ReticleCursorInputModule>;

void ReticleCursorInputModule::OnEnabled() {
    _mayPress = false;
    Pointer::SetSource(this);
}

void ReticleCursorInputModule::OnDisabled() { Pointer::SetSource(nullptr); }

PointerState ReticleCursorInputModule::ReadPointer() {
    const bool held = std::ranges::any_of(M::IN()->GetActiveControllers(), [](const auto& player) {
        return player->Cursor() && Input::Button(CLICK_BUTTONS[player->playerId]).held;
    });
    _mayPress |= !held;
    return {.position = M::CM()->MainCamera()->WorldToScreen(object->Position().XY()), .held = held && _mayPress};
}
