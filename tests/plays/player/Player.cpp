#include "plays/player/Player.h"

#include "engine/base/Time.h"
#include "engine/scene/Object.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"

namespace {

constexpr float READS_A_HINT_IN = 1;  // seconds

}  // namespace

void Player::Act() {
    if (Glance::AskedFor()) {
        _untilHintIsRead -= Time::RealDelta();
        if (_untilHintIsRead <= 0) FollowHint();
        return;
    }
    _untilHintIsRead = READS_A_HINT_IN;
    if (Puzzles::Play()) return;
    _untilNextLook -= Time::Delta();
    if (_untilNextLook > 0 || _pace.jobsLinedUp == 0) return;
    _untilNextLook = _pace.looksAgainAfter;
    _glance = Glance::Take(_glance);

    const Ref<const Object> target = ChooseTap();
    if (target) Finger::Tap(*target);
    _lull = target || _glance.ShowsWork() ? 0 : _lull + _pace.looksAgainAfter;
    _longestLull = std::max(_longestLull, _lull);
}

void Player::FollowHint() {
    if (const auto request = Glance::AskedFor()) Finger::Tap(Finger::PlaceOf(*request));
}

Ref<const Object> Player::ChooseTap() {
    const Forecast forecast(_glance);
    const Aims aims = Aims::OfLevel();
    const auto firstOf = [&](std::span<const Chore> chores) {
        for (const Chore chore : chores)
            if (Taps taps = chore({_glance, forecast, _pace, aims}); !taps.empty()) return taps;
        return Taps{};
    };
    const bool hasTime = std::ssize(_glance.jobs) < _pace.jobsLinedUp;
    if (!hasTime || _intended.empty()) {
        if (const Taps taps = firstOf(SideChores()); !taps.empty()) {
            _intended.insert(_intended.begin(), taps.begin() + 1, taps.end());
            return taps.front();
        }
    }
    if (!hasTime) return nullptr;
    if (_intended.empty()) std::ranges::copy(firstOf(MainChores()), std::back_inserter(_intended));
    if (_intended.empty()) return nullptr;
    const Ref<const Object> next = _intended.front();
    _intended.pop_front();
    return next;
}
