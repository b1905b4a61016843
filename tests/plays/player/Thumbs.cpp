#include "plays/player/Thumbs.h"

#include "core/M.h"
#include "engine/input/ScriptedDevice.h"
#include "engine/scene/Object.h"
#include "input/InputManager.h"
#include "input/PlayerController.h"
#include "input/SelectableObject.h"
#include "support/FocusWays.h"
#include "ui/InputView.h"

namespace {

std::array<Ref<SelectableObject>, 2> asksFor;  // by player: two cannot have one focus, so the other makes room

}  // namespace

void Thumbs::Press(const Object& target) { _target = target.Get<SelectableObject>(); }

bool Thumbs::Move() {
    if (std::exchange(_isHeld, false)) {
        Set(0, 0, 0);
        return true;
    }
    const auto players = M::IN()->GetActiveControllers();
    SelectableObject* const focus = _player < std::ssize(players) ? players[_player]->CurSelectedObject() : nullptr;
    if (!focus) return false;
    asksFor[_player] = _target != focus ? _target.Get() : nullptr;
    const bool isInTheWay = asksFor[1 - _player] == focus;
    if (!_target && !isInTheWay) return false;

    _isHeld = true;
    if (focus == _target) {
        Set(0, 0, 1);
        _target = nullptr;
        return true;
    }
    const bool isFree = _target && !M::IN()->CheckIfOccupy(_target);
    FocusWays ways = FocusWays::PastOthers(*focus);
    const Vec2 push = isFree ? ways.FirstPush(*focus, *_target) : isInTheWay ? ways.Aside(*focus) : Vec2{};
    if (isFree && push == Vec2{}) _target = nullptr;  // it is gone
    Set(push.x, push.y, 0);
    return true;
}

void Thumbs::Set(float right, float up, float button) const {
    ScriptedDevice::SetAction(_player, "Move Horizontal", right);
    ScriptedDevice::SetAction(_player, "Move Vertical", up);
    ScriptedDevice::SetAction(_player, "Action Right", button);
}
