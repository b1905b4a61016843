#pragma once

#include <deque>

#include "level/timeline/TimelineEvent.h"
#include "level/timeline/rows/Stage.h"

class Bubble;
class Movement;

// ACT and DIALOGUE: an actor walks through the row's places, plays its emotes, and then says its line.
class TimelineEventACT : public TimelineEvent {
public:
    static constexpr char WALK_MARK = '~';              // "~run" under "#arg" is no emote, but how the actor walks
    static constexpr std::string_view AT_ONCE = "now";  // in "#textModifier": the line does not wait for the emotes

    TimelineEventACT(Timeline& timeline, Row row);

    void Play() override;
    void Skip() override;
    void OnUpdate() override;

    const Object* ActorObject() const;  // from its start on

protected:
    void WalkOn();  // to the next place
    virtual void OnArrived();

    Ref<Actor> _actor;

private:
    enum class Phase { Waiting, Walking, Acting, Speaking };

    struct ActTarget {
        Mark mark;
        std::string walkAnimation;
    };

    void ReadPlaces();
    Actor* FindActor() const;  // none, with an error
    bool SetOff(const ActTarget& place);
    bool IsUnderWay() const;
    void Perform();
    void DisplayBubble();
    bool IsOver() const;
    bool EndsInPose() const;  // the last emote is the one to go on with
    std::string FinalPose() const;

    std::deque<ActTarget> _places;  // still to walk to
    std::optional<Mark> _lastMark;
    std::vector<std::string> _emotes;
    C::TimelineParams _textParams;
    Phase _phase = Phase::Waiting;
    float _timer = 0, _emotesDuration = 0;  // seconds since the emotes began, and their length
    Ref<Bubble> _bubble;
};
