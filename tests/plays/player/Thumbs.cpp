/*
 * Turns wishes such as pressing an object, leaning the stick or tracing a path into stick and
 * button states of a virtual controller, spread over many frames. Move has to run before every
 * frame: a path of the cursor comes first, then a hold or rest that is still going on, and then
 * the way of the focus to its target. Two players share the devices, and also asksFor, through
 * which one asks the other to step aside.
 */
#include "plays/player/Thumbs.h"

#include "core/M.h"
#include "engine/app/Frame.h"
#include "engine/input/RealDevices.h"
#include "engine/scene/Object.h"
#include "engine/widgets/pointer/Pointer.h"
#include "input/InputManager.h"
#include "input/PlayerController.h"
#include "input/SelectableObject.h"
#include "minigames/MinigamePopup.h"
#include "support/FocusWays.h"
#include "ui/InputView.h"
#include "ui/UIManager.h"

namespace {

constexpr float HOLDS_FOR = .1f, RESTS_FOR = .15f;  // seconds, at the average pace

std::array<Ref<SelectableObject>, 2> asksFor;  // by player: two cannot have one focus, so the other makes room

// Held weakly here, so the devices go away with the last Thumbs and the next one opens new ones.
std::shared_ptr<VirtualDevices> SharedDevices() {
    static std::weak_ptr<VirtualDevices> opened;
    std::shared_ptr<VirtualDevices> devices = opened.lock();
    if (!devices) opened = devices = std::make_shared<VirtualDevices>();
    return devices;
}

}  // namespace

Thumbs::Thumbs(int player, Pace pace)
    : _player(player),
      _pace(pace),
      _devices(SharedDevices()),
      _controller(std::make_shared<VirtualController>(player + 1)) {
    RealDevices::TakeAll();
}

// A view learns only at a push who has come out since the last one, such as Skipper.
void Thumbs::Press(const Object& target) {
    M::IN()->CurrentView()->RefreshView();
    // This merely notes the target; MoveFocus steers there during later calls of Move.
    _target = target.Get<SelectableObject>();
}

void Thumbs::Confirm() { Hold({}, true); }

void Thumbs::Lean(Vec2 way, bool presses) {
    Hold(way, presses);
    // Replaces the time that Hold has set, so a lean lasts .1 + .15 = .25 seconds at either pace.
    _left = HOLDS_FOR + RESTS_FOR;
}

void Thumbs::Hold(Vec2 stick, bool button) {
    _isHeld = true;
    // At the instant pace nothing is left to wait for, so the next Move lets go again.
    _left = _pace == Pace::Average ? HOLDS_FOR : 0;
    Set(stick, button);
}

bool Thumbs::Move() {
    _left -= Frame::FIXED_STEP;
    // _isHeld stays as it was, so an A that is still down is let go further below.
    if (!M::UI()->minigamePopup1024x768->IsListed()) _places.clear();  // it was solved on the way
    if (!_places.empty()) {
        MoveCursor();
        return true;
    }
    if (_left > 0) return true;
    // The first call after a hold finds true and lets go; the one after the rest finds false and
    // may turn to the focus.
    if (!std::exchange(_isHeld, false)) return MoveFocus();
    _left = _pace == Pace::Average ? RESTS_FOR : 0;
    Set({}, false);
    return true;
}

bool Thumbs::MoveFocus() {
    const auto players = M::IN()->GetActiveControllers();
    SelectableObject* const focus = _player < std::ssize(players) ? players[_player]->CurSelectedObject() : nullptr;
    if (!focus) return false;
    asksFor[_player] = _target != focus ? _target.Get() : nullptr;
    // Works for players 0 and 1, who are each other's only neighbour.
    const bool isInTheWay = asksFor[1 - _player] == focus;
    if (!_target && !isInTheWay) return false;

    if (focus == _target) {
        // Forgotten before the press, or A would be pressed again after the rest.
        _target = nullptr;
        Hold({}, true);
        return true;
    }
    const bool isFree = _target && !M::IN()->CheckIfOccupy(_target);
    const bool makesRoom = isInTheWay && (!_target || _player > 0);  // if both did, they would only dance about
    FocusWays ways = FocusWays::PastOthers(*focus);
    // With a target that is occupied and no room to make, the push is zero and the player waits
    // for one more turn.
    const Vec2 push = isFree ? ways.FirstPush(*focus, *_target) : makesRoom ? ways.Aside(*focus) : Vec2{};
    if (isFree && push == Vec2{}) _target = nullptr;  // it is gone
    Hold(push, false);
    return true;
}

void Thumbs::Trace(std::vector<Vec2> places) {
    constexpr float SCATTER = 8, MISS = 45;  // pixels
    constexpr int GOES_WRONG = 6;
    const bool isSingle = places.front() == places.back();
    // 2.4 radians are about 137 degrees, so successive traces are off in well spread directions.
    const float angle = 2.4f * ++_traces;  // all around
    // A path that ends where it began counts as a single press. The counter includes every trace,
    // so it is the 6th, 12th and so on that lands 45 pixels off, if it is such a press.
    const Vec2 off = Vec2{std::cos(angle), std::sin(angle)} * (isSingle && _traces % GOES_WRONG == 0 ? MISS : SCATTER);
    for (Vec2& place : places) place += off;
    _places = std::move(places);
    // Positions from an earlier path would otherwise be taken for where the cursor is now.
    _seen.clear();
}

void Thumbs::MoveCursor() {
    constexpr size_t LATE = 8;                    // frames
    constexpr float NEAR = 16, SLOWS_DOWN = 120;  // pixels
    constexpr float LEAST = .25f;                 // of the stick's way
    _seen.push_back(Pointer::Position());
    // Eight positions are kept, so once the list is full, the steering goes by where the cursor
    // was seven frames ago.
    if (_seen.size() > LATE) _seen.erase(_seen.begin());
    const Vec2 way = _places.front() - _seen.front();
    // From 120 pixels on the stick is pushed fully, at 60 it is pushed half way, and below 30 it
    // stays at a quarter so that the cursor still gets there.
    if (way.Length() > NEAR) return Set(way.Normalized() * std::clamp(way.Length() / SLOWS_DOWN, LEAST, 1.f), _isHeld);
    // The oldest position may be near while the cursor has already run past, so it must also have
    // come to rest.
    const bool isStill = (_seen.front() - _seen.back()).Length() < 1;
    if (_left > 0 || !isStill) return Set({}, _isHeld);
    _places.erase(_places.begin());
    // A goes down on reaching a place that has another after it, and up at the last. A press on
    // the spot therefore needs the same place twice.
    _isHeld = !_places.empty();
    _left = _isHeld ? HOLDS_FOR : RESTS_FOR;
    Set({}, _isHeld);
}

void Thumbs::Set(Vec2 stick, bool button) {
    _controller->Move(Pad::StickX, stick.x);
    _controller->Move(Pad::StickY, stick.y);
    _controller->Move(Pad::A, button);
    RealDevices::TakeAll();
}
