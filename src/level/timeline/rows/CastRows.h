#pragma once

#include "level/timeline/rows/TimelineEventACT.h"

// Rows that put actors on the stage and take them off it.

// Brings in one of the row's actors, or takes over the object of that name where it stands.
class TimelineEventSPAWN final : public InstantEvent {
public:
    TimelineEventSPAWN(Timeline& timeline, Row row, size_t actorIndex);

protected:
    void Act() override;

private:
    std::string _actor, _initAnimation;
    std::optional<Mark> _mark;
};

class TimelineEventTELEPORT final : public InstantEvent {
public:
    TimelineEventTELEPORT(Timeline& timeline, Row row);

protected:
    void Act() override;

private:
    std::optional<Mark> _mark;
};

// The actor walks off and is removed. The script does not wait for that.
class TimelineEventDESPAWN final : public TimelineEventACT {
public:
    using TimelineEventACT::TimelineEventACT;

    void Play() override;
    void Skip() override;
    void CatchUp() override { DespawnActor(); }
    void Release() override { DespawnActor(); }

protected:
    void OnArrived() override { DespawnActor(); }

private:
    bool TakeActor();
    void DespawnActor();
};

// The objects under "#arg" ride along with the actor, or cease to.
class CarryEvent : public InstantEvent {
public:
    using InstantEvent::InstantEvent;

protected:
    void Act() override;
    virtual void Change(Movement& master, Object& slave) const = 0;
};

class TimelineEventATTACH final : public CarryEvent {
public:
    using CarryEvent::CarryEvent;

protected:
    void Change(Movement& master, Object& slave) const override;
};

class TimelineEventDETACH final : public CarryEvent {
public:
    using CarryEvent::CarryEvent;

protected:
    void Change(Movement& master, Object& slave) const override;
};
