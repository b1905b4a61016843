#pragma once

#include "level/timeline/TimelineEvent.h"

// Rows that change props, and what can be clicked besides the stations.

// From now on, the guests of a group come with an attachment.
class TimelineEventSTATE final : public InstantEvent {
public:
    using InstantEvent::InstantEvent;

protected:
    void Act() override;
};

// Switches the states of a prop, or the attachments of an actor.
class TimelineEventTOGGLE final : public InstantEvent {
public:
    TimelineEventTOGGLE(Timeline& timeline, Row row);

protected:
    void Act() override;

private:
    void ToggleProp();
};

// From now on, a click sends the actor home.
class TimelineEventCLICKABLEACTOR final : public InstantEvent {
public:
    using InstantEvent::InstantEvent;

protected:
    void Act() override;
};

// Sends a clickable actor on a tour of stops, and does not wait for it.
class TimelineEventTRYREACHTARGET final : public InstantEvent {
public:
    using InstantEvent::InstantEvent;

protected:
    void Act() override;
};

// Chooses the critter's hiding places.
class TimelineEventCRITTER final : public InstantEvent {
public:
    static constexpr std::string_view INSTANTSHOW_PARAMETER = "instantShow", DONTHIDE_PARAMETER = "dontHide";

    TimelineEventCRITTER(Timeline& timeline, Row row);

protected:
    void Act() override;
};
