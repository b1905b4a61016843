#include "plays/player/Thumbs.h"

#include "core/M.h"
#include "engine/input/RealDevices.h"
#include "engine/scene/Object.h"
#include "input/InputManager.h"
#include "input/PlayerController.h"
#include "input/SelectableObject.h"
#include "support/FocusWays.h"
#include "ui/InputView.h"

namespace {

std::array<Ref<SelectableObject>, 2> asksFor;  // by player: two cannot have one focus, so the other makes room

std::shared_ptr<VirtualDevices> SharedDevices() {
    static std::weak_ptr<VirtualDevices> opened;
    std::shared_ptr<VirtualDevices> devices = opened.lock();
    if (!devices) opened = devices = std::make_shared<VirtualDevices>();
    return devices;
}

}  // namespace

Thumbs::Thumbs(int player)
    : _player(player), _devices(SharedDevices()), _controller(std::make_shared<VirtualController>(player + 1)) {
    RealDevices::TakeAll();
}

void Thumbs::Press(const Object& target) { _target = target.Get<SelectableObject>(); }

void Thumbs::Confirm() {
    _isHeld = true;
    Set(0, 0, 1);
}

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
    _controller->Move(Pad::StickX, right);
    _controller->Move(Pad::StickY, up);
    _controller->Move(Pad::A, button);
    RealDevices::TakeAll();
}
