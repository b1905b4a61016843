#include "plays/player/Player.h"

#include "engine/base/Time.h"
#include "engine/scene/Object.h"
#include "input/SelectableObject.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"

namespace {

constexpr float READS_A_HINT_IN = 1;  // seconds

}  // namespace

void Player::Act() {
    if (Glance::AskedFor()) {
        _untilHintIsRead -= Time::RealDelta();
        if (_untilHintIsRead <= 0) _thumbs ? FollowHintByController() : FollowHint();
        return;
    }
    _untilHintIsRead = READS_A_HINT_IN;
    if ((_thumbs && _thumbs->Move()) || Puzzles::Play()) return;
    _untilNextLook -= Time::Delta();
    if (_untilNextLook > 0 || _pace.jobsLinedUp == 0) return;
    _untilNextLook = _pace.looksAgainAfter;
    _glance = Glance::Take(_glance);

    const Ref<const Object> target = ChooseTap();
    if (target) _thumbs ? _thumbs->Press(*target) : Finger::Tap(*target);
    _lull = target || _glance.ShowsWork() ? 0 : _lull + _pace.looksAgainAfter;
    _longestLull = std::max(_longestLull, _lull);
}

void Player::GoOn() {
    _untilNextLook -= Time::RealDelta();
    if (_thumbs->Move() || _untilNextLook > 0) return;
    _untilNextLook = 1;
    _thumbs->Confirm();
}

void Player::FollowHint() {
    if (const auto request = Glance::AskedFor()) Finger::Tap(Finger::PlaceOf(*request));
}

void Player::FollowHintByController() {
    if (_thumbs->Move()) return;
    const Ref<const Object> target = Glance::AskedFor()->target;
    target && target->Get<SelectableObject>() ? _thumbs->Press(*target) : _thumbs->Confirm();
}

Ref<const Object> Player::ChooseTap() {
    const Forecast forecast(_glance);
    const Aims aims = Aims::OfLevel();
    const auto firstOf = [&](std::span<const Chore> chores) {
        for (const Chore chore : chores)
            if (Taps taps = chore({_glance, forecast, _pace, aims}); !taps.empty()) return taps;
        return Taps{};
    };
    if (_isSecond && OtherIsOnARun()) return nullptr;
    const bool hasTime = _isSecond ? std::ssize(_glance.helpersJobs) < std::min(_pace.jobsLinedUp, 3)
                                   : std::ssize(_glance.jobs) < _pace.jobsLinedUp;
    if (!hasTime || _intended.empty()) {
        if (const Taps taps = firstOf(UrgentChores()); !taps.empty()) {
            _intended.insert(_intended.begin(), taps.begin() + 1, taps.end());
            return taps.front();
        }
    }
    if (!hasTime) return nullptr;
    if (_intended.empty()) std::ranges::copy(firstOf(OtherChores()), std::back_inserter(_intended));
    if (_intended.empty()) return nullptr;
    const Ref<const Object> next = _intended.front();
    _intended.pop_front();
    return next;
}

std::span<const Chore> Player::UrgentChores() const {
    return _isAlone || _isSecond ? SideChores() : std::span<const Chore>();
}

std::span<const Chore> Player::OtherChores() const { return _isSecond ? MatesChores() : MainChores(); }

// Whatever is done before the last of them is served would break the series.
bool Player::OtherIsOnARun() {
    const auto left = std::ranges::count_if(_glance.jobs, std::bind_front(&Glance::Serves, &_glance));
    const bool hasTime = _glance.orders.empty() || _glance.orders.front().hearts >= 2;
    return _otherIsOnARun = hasTime && Aims::OfLevel().serveInARow && left > (_otherIsOnARun ? 0 : 1);
}
