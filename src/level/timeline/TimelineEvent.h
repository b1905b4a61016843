#pragma once

#include <functional>
#include <memory>

#include "engine/base/Ref.h"
#include "engine/base/Strings.h"
#include "level/TimelineType.h"
#include "level/timeline/TimelineSheet.h"

class Timeline;

// One row of a script, while it is played. Its timeline owns it; others keep a `Ref`.
//
// Nothing but a row's own end lets its block go on, so every kind finishes some time after `Play`, whatever goes wrong.
class TimelineEvent : public Tracked, public std::enable_shared_from_this<TimelineEvent> {
public:
    using Row = TimelineSheet::Row;

    // Of the row that the timeline is building.
    TimelineEvent(Timeline& timeline, Row row);

    virtual void Play();       // kinds begin with this
    virtual void Skip();       // leaves the place at once as the row would have left it
    virtual void PlayEmpty();  // finishes without any effect
    virtual void Finish() { finished = true; }
    void ForceFinish() { started = finished = true; }

    virtual void Pause() { paused = true; }  // it gets no `OnUpdate` until `Unpause`
    virtual void Unpause() { paused = false; }

    virtual bool Skipable() const { return !finished; }
    bool ConditionToPlay() const;

    virtual void OnUpdate() {}  // every frame of the script, also before the row has started and after its end
    virtual void CatchUp() {}   // the script is skipped: what the row has left running reaches its end now
    virtual void Release() {}   // the script is over: the row lets go of what it holds

    // Mistakes in the script, told with this row's line.
    void Error(std::string_view message, std::string_view argument = {}) const;
    void Warning(std::string_view message, std::string_view argument = {}) const;

    const Row row;
    const int sourceRow;  // from 0
    bool started = false, finished = false, paused = false;
    bool isTutorialEvent = false;  // the operatives take no jobs while it runs

protected:
    std::function<void()> Finisher();  // for a callback that may outlive the row

    Ref<Timeline> _timeline;

private:
    TimelineType _part;
};

// A row that does its work within the call, and the same work when it is skipped.
class InstantEvent : public TimelineEvent {
public:
    using TimelineEvent::TimelineEvent;

    void Play() final;
    void Skip() override;

protected:
    virtual void Act() = 0;
};

// Stands for a row whose keyword is unknown.
class TimelineEventDummy : public InstantEvent {
public:
    using InstantEvent::InstantEvent;

protected:
    void Act() override {}
};

// The script ends with the block that ends with this row. The blocks behind it are for players who buy more time.
class TimelineEventENDLEVEL final : public TimelineEventDummy {
public:
    using TimelineEventDummy::TimelineEventDummy;
};
