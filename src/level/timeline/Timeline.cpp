#include "level/timeline/Timeline.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "level/LevelManager.h"
#include "level/timeline/TimelineSheet.h"
#include "ui/UIManager.h"

template class Registered<Timeline>;

namespace {

constexpr float FADE_IN_SECONDS = .5f;
constexpr float CUTSCENE_SECONDS = 2.5f;
constexpr int SKIPPED = 1, WATCHED = 2;

constexpr std::string_view JOINT = "...";  // on the side of a keyword on which its block goes on
constexpr std::string_view ALWAYS_JOINED[] = {"ORDER", "ORDERTABLE", "SIMPLE_SERVICE", "CRITTER"};

bool PullsInNextRow(std::string_view event) {
    const std::string keyword = ReplaceAll(event, JOINT, "");
    return keyword != "ENDLEVEL" && (event.ends_with(JOINT) || std::ranges::count(ALWAYS_JOINED, keyword));
}

}  // namespace

void Timeline::Init(const TimelineSheet& sheet) {
    _blockStarts = {0};
    for (int row = 1; row < std::ssize(sheet.data); ++row)
        if (!PullsInNextRow(sheet.data[row - 1].ev) && !sheet.data[row].ev.starts_with(JOINT))
            _blockStarts.push_back(row);
}

void Timeline::Play(bool onCutsceneSkip) {
    if (finished) return M::LM()->StartNextTimeline();
    started = true;
    isPaused = false;
    M::UI()->FadeIn(FADE_IN_SECONDS);
    if (onCutsceneSkip && type == TimelineType::Intro) _seconds = CUTSCENE_SECONDS;
}

void Timeline::Skip() {
    if (_currentBlock + 1 < std::ssize(_blockStarts)) {
        currentEventIndex = _blockStarts[++_currentBlock];
    } else {
        finished = true;
    }
}

void Timeline::SkipToBreak(bool startNextTimeline) {
    Finish(true);
    if (startNextTimeline) M::LM()->StartNextTimeline();
}

void Timeline::ForceFinish() { finished = true; }

void Timeline::Clear() {
    started = finished = false;
    currentEventIndex = _currentBlock = 0;
    _seconds = 0;
}

void Timeline::OnAfterFrame() {
    if (!started || finished || isPaused || type == TimelineType::Gameplay) return;
    _seconds += Time::Delta();
    if (_seconds < CUTSCENE_SECONDS) return;
    Finish(false);
    M::LM()->StartNextTimeline();
}

void Timeline::Finish(bool skipped) {
    finished = true;
    if (started && type != TimelineType::Gameplay) RecordAsWatched(skipped);
    M::EM()->OnTimelineFinished(type, this, skipped);
}

void Timeline::RecordAsWatched(bool skipped) const {
    M::PP()->SetCutsceneAsWatched(M::LM()->levelId, type, skipped ? SKIPPED : WATCHED, CurrentBlockIndex());
}
