#include "input/PlayerControllerApplet.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "engine/data/Class.h"
#include "engine/input/Input.h"

template class Registered<PlayerControllerApplet>;

namespace {

constexpr float DIALOG_SECONDS = .1f;  // before and after the moment at which the dialog would be shown

}  // namespace

void PlayerControllerApplet::OnCreated() {
    if (_instance) return object->Destroy();
    _instance = this;
    Input::ControllerLost().Subscribe(this, [](int) { CallApplet(); });
}

void PlayerControllerApplet::CallApplet() {
    M::EM()->OnControlsUpdated();
    if (_instance && !_instance->_run.IsRunning())
        _instance->_run = _instance->StartRoutine(_instance->ShowControllerAppletSoon());
}

Routine PlayerControllerApplet::ShowControllerAppletSoon() {
    const bool together = M::MM()->gameplayType == GameplayType::Multiplayer;
    co_await RealSeconds(DIALOG_SECONDS);
    minNumberOfPlayers = together ? 2 : 0;
    maxNumberOfPlayers = together ? 2 : 1;
    co_await RealSeconds(DIALOG_SECONDS);
}
