#include "input/PlayerController.h"

#include "core/C.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "engine/input/Input.h"
#include "input/InputManager.h"
#include "input/SelectableObject.h"
#include "ui/InputView.h"

void PlayerController::HandleInput() {
    if (Input::Action(_playerId, "Escape").wentDown) C::EscapeContent();
}

bool PlayerController::IsActive() const {
    const InputView* const view = M::IN()->CurrentView();
    if (!_isActive || !view || view->control == InputView::ControlType::None) return false;
    return _playerId == 0 || view->control == InputView::ControlType::Multiplayer;
}

void PlayerController::Deactivate() {
    _isActive = false;
    DeselectSelectedObject();
}

void PlayerController::SetSelectableObject(SelectableObject* target) {
    if (target == _focus) return;
    const InputView* const view = M::IN()->CurrentView();
    if (!view || !view->HasSelectableObject(target))
        return DebugManager::Log("***You are trying to select object that is not inluded in current view!");
    DeselectSelectedObject();
    _focus = target;
    target->OnHover(_playerId);
}

void PlayerController::DeselectSelectedObject() {
    if (SelectableObject* focus = std::exchange(_focus, nullptr)) focus->OnDeselect(_playerId);
}
