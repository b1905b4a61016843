#include "presentation/hud/Clock.h"

#include "core/M.h"
#include "engine/animators/Animator.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/widgets/Image.h"
#include "level/LevelManager.h"
#include "level/timeline/Timeline.h"
#include "presentation/feedback/VFXManager.h"

template class Registered<Clock>;

void Clock::Describe(Class<Clock>& table) {
    table.Field<&Clock::clockType>();
    table.Field<&Clock::remainingFill>();
    table.Field<&Clock::spentFill>();
    table.Field<&Clock::hand>();
    table.Field<&Clock::animator>();
}

void Clock::Init() {
    const Timeline* const timeline = M::LM()->currentTimeline;
    Wind(timeline ? timeline->GetWholeTime() : 0);
}

// It runs out a second early, so that it is down when the last guest comes.
void Clock::Wind(float wholeSeconds) {
    _clockSpeed = wholeSeconds > 1 ? 1 / (wholeSeconds - 1) : 0;
    _spent = 0;
    running = _frozen = false;
}

void Clock::TakeOver(const Clock& other) {
    _clockSpeed = other._clockSpeed;
    _spent = other._spent;
    _frozen = other._frozen;
    running = other.running;
}

// The end of a pause starts the clock, also in the middle of a freeze.
void Clock::OnFrame() {
    if (running && !_frozen && _spent < 1) {
        _spent = Clamp01(_spent + _clockSpeed * Time::Delta());
        if (_spent == 1) OnClockFinish();
    }
    if (remainingFill) remainingFill->fillAmount = 1 - _spent;
    if (spentFill) spentFill->fillAmount = _spent;
    if (hand) hand->SetRotation(-360 * _spent);
    if (!animator) return;
    animator->SetFlag("frozen", _frozen);
    animator->SetFlag("closed", _spent == 1);
}

void Clock::OnClockFinish() { M::VFX()->DoPulse(object, 1, {.3f, .3f}); }
