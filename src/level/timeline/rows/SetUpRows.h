#pragma once

#include "level/timeline/TimelineEvent.h"

class Object;
class PathTarget;

// Rows that make the place ready for its guests.

// Makes an actor the next of the four operatives.
class TimelineEventINITPC final : public InstantEvent {
public:
    using InstantEvent::InstantEvent;

protected:
    void Act() override;
};

// Makes an actor a guest who stays: ORDER rows give it wishes, and it neither pays nor leaves.
class TimelineEventINITSC final : public InstantEvent {
public:
    using InstantEvent::InstantEvent;

protected:
    void Act() override;

private:
    Object* BringTo(const std::string& name, const PathTarget* place) const;
};

// Gives an operative a tray of that size.
class TimelineEventINVENTORY final : public InstantEvent {
public:
    TimelineEventINVENTORY(Timeline& timeline, Row row);

protected:
    void Act() override;

private:
    int _size;
};

// STOCKER: "3" sets a stock, "+3" and "-3" change it.
class TimelineEventSETUP final : public InstantEvent {
public:
    TimelineEventSETUP(Timeline& timeline, Row row);

protected:
    void Act() override;
};
