#pragma once

#include "engine/resources/Resources.h"
#include "level/timeline/TimelineEvent.h"

class SoundClip;

// Rows that show or play something, and leave the rules alone.

// Draws the curtain, and waits for it.
class FadeEvent : public TimelineEvent {
public:
    using TimelineEvent::TimelineEvent;

    void Play() override;
    void Skip() override;
    void OnUpdate() override;

protected:
    virtual void Fade(float seconds) const = 0;

private:
    float _secondsLeft = 0;
};

class TimelineEventFADEIN final : public FadeEvent {
public:
    using FadeEvent::FadeEvent;

protected:
    void Fade(float seconds) const override;
};

class TimelineEventFADEOUT final : public FadeEvent {
public:
    using FadeEvent::FadeEvent;

protected:
    void Fade(float seconds) const override;
};

// Moves and zooms the view, and waits for it.
class TimelineEventCAMERA final : public TimelineEvent {
public:
    TimelineEventCAMERA(Timeline& timeline, Row row);

    void Play() override;
    void Skip() override;

private:
    Vec2 _position;
    float _scale, _duration;
};

// The narrator's line; an empty one takes it away.
class TimelineEventTEXT final : public InstantEvent {
public:
    using InstantEvent::InstantEvent;

protected:
    void Act() override;
};

// Puts a text of the script's own on the objectives panel; an empty one hides the panel.
class TimelineEventOBJECTIVE final : public InstantEvent {
public:
    using InstantEvent::InstantEvent;

protected:
    void Act() override;
};

class TimelineEventCREDITSLINE final : public TimelineEvent {
public:
    using TimelineEvent::TimelineEvent;

    void Play() override;
};

// Other music; without a name, the level's own again.
class TimelineEventTHEME final : public InstantEvent {
public:
    using InstantEvent::InstantEvent;

protected:
    void Act() override;
};

// A clip of the level's layout: once, or as the ambience until a row stops it.
class TimelineEventSOUND final : public TimelineEvent {
public:
    TimelineEventSOUND(Timeline& timeline, Row row);

    void Play() override;
    void Skip() override;

private:
    Asset<SoundClip> _clip;
    bool _ambient = false, _stop = false;
};

// Hands something over, and waits until the player has taken it.
class TimelineEventAWARD final : public TimelineEvent {
public:
    using TimelineEvent::TimelineEvent;

    void Play() override;
    void Skip() override;
    void Release() override;
};

class TimelineEventSTORYACHIEVEMENT final : public InstantEvent {
public:
    using InstantEvent::InstantEvent;

protected:
    void Act() override;
};
