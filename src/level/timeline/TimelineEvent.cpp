#include "level/timeline/TimelineEvent.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "level/timeline/Timeline.h"

TimelineEvent::TimelineEvent(Timeline& timeline, Row row)
    : row(std::move(row)), sourceRow(timeline.currentEventIndex), _timeline(&timeline), _part(timeline.type) {}

void TimelineEvent::Play() {
    started = true;
    M::EM()->OnTimelineEventStarted(this);
}

void TimelineEvent::Skip() {
    started = true;
    Finish();
}

void TimelineEvent::PlayEmpty() { ForceFinish(); }

std::function<void()> TimelineEvent::Finisher() {
    return [self = Ref<TimelineEvent>(this)] {
        if (self) self->Finish();
    };
}

bool TimelineEvent::ConditionToPlay() const { return TimelineSheet::AnyEventConditionMet(row.conditions); }

void TimelineEvent::Error(std::string_view message, std::string_view argument) const {
    DebugManager::TellScriptError(DebugManager::TimelineMessage(_part, sourceRow, message, argument));
}

void TimelineEvent::Warning(std::string_view message, std::string_view argument) const {
    DebugManager::PromptWarning(DebugManager::TimelineMessage(_part, sourceRow, message, argument));
}

void InstantEvent::Play() {
    TimelineEvent::Play();
    Skip();
}

void InstantEvent::Skip() {
    Act();
    TimelineEvent::Skip();
}
