#include "level/timeline/Timeline.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "level/LevelManager.h"
#include "ui/UIManager.h"

template class Registered<Timeline>;

namespace {

constexpr float FADE_IN_SECONDS = .5f;
constexpr float CUTSCENE_SECONDS = 2.5f;
constexpr int SKIPPED = 1, WATCHED = 2;

}  // namespace

void Timeline::Play(bool onCutsceneSkip) {
    started = true;
    isPaused = false;
    M::UI()->FadeIn(FADE_IN_SECONDS);
    if (onCutsceneSkip && type == TimelineType::Intro) _seconds = CUTSCENE_SECONDS;
}

void Timeline::Skip() { Finish(true); }

void Timeline::ForceFinish() { finished = true; }

void Timeline::Clear() {
    started = finished = false;
    currentEventIndex = 0;
    _seconds = 0;
}

void Timeline::OnAfterFrame() {
    if (!started || isPaused || type == TimelineType::Gameplay) return;
    _seconds += Time::Delta();
    if (_seconds >= CUTSCENE_SECONDS) Finish(false);
}

void Timeline::Finish(bool skipped) {
    if (std::exchange(finished, true)) return;
    if (started && type != TimelineType::Gameplay) RecordAsWatched(skipped);
    M::EM()->OnTimelineFinished(type, this, skipped);
    M::LM()->StartNextTimeline();
}

void Timeline::RecordAsWatched(bool skipped) const {
    M::PP()->SetCutsceneAsWatched(M::LM()->levelId, type, skipped ? SKIPPED : WATCHED, CurrentBlockIndex());
}
