/*
 * Plays a row in which an actor walks, acts and speaks, as a small state machine. Play finds the
 * actor and calls WalkOn, which takes places off the queue until one needs a walk; OnUpdate calls
 * it again after each walk, and when none is left OnArrived starts the emotes. Perform then runs
 * every frame, shows the bubble when it is due and finishes the row once IsOver agrees. Skip
 * bypasses all this and puts the actor straight into the final place and pose.
 */
#include "level/timeline/rows/TimelineEventACT.h"

#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "data/language/LangManager.h"
#include "engine/base/Time.h"
#include "level/LevelManager.h"
#include "level/timeline/Timeline.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "ui/Popup.h"
#include "ui/UIManager.h"
#include "world/actors/Actor.h"
#include "world/paths/Movement.h"
#include "world/paths/PathWalker.h"

TimelineEventACT::TimelineEventACT(Timeline& timeline, Row cells)
    : TimelineEvent(timeline, std::move(cells)), _textParams(C::GetTimelineParams(row.textModifier, "")) {
    const std::string keyword = row.Keyword();
    if (row.actors.size() != 1) Error(keyword + " supports exactly one actor", Join(row.actors, " "));
    if (row.actors.empty()) Error("Actor name for ACT event cannot be empty");
    if (keyword == "DIALOGUE" && row.text.empty()) Error("DIALOGUE event has to have text.");
    if (keyword == "ACT" && !row.text.empty()) Warning("ACT with text is obsolete. Use DIALOGUE instead.");
    // Whatever does not start with the walk mark is an emote, kept in the order of the row.
    for (const std::string& arg : row.args)
        if (!arg.starts_with(WALK_MARK)) _emotes.push_back(arg);
    ReadPlaces();
}

void TimelineEventACT::ReadPlaces() {
    // An animation given with a place also holds for the places after it: if only the second of
    // three names "run", an ACT row walks, runs and runs. An argument such as "~crawl" overrides
    // them all, and the last such argument counts.
    std::string forAll, walk = row.Keyword() == "ACT_R" ? "run" : "walk";
    for (const std::string& arg : row.args)
        if (arg.starts_with(WALK_MARK)) forAll = arg.substr(1);

    for (const std::string& entry : row.places) {
        const size_t at = entry.find(C::TIMELINE_SHEET_SEPARATOR);
        if (at != entry.npos) {
            walk = entry.substr(at + 1);
            Warning("You are using an obsolete way for setting movement animation: ", entry.substr(at));
        }
        const std::string place = entry.substr(0, at);
        if (const auto mark = Mark::Find(place)) {
            _places.push_back({*mark, forAll.empty() ? walk : forAll});
        } else {
            // An unknown place is dropped, and the actor still visits the others.
            Error("ACT bad unknown place", place);
        }
    }
}

const Object* TimelineEventACT::ActorObject() const { return _actor ? _actor->object : nullptr; }

void TimelineEventACT::Play() {
    TimelineEvent::Play();
    // Looked up at the start and not in the constructor, since an earlier row may be the one that
    // brings the actor in.
    _actor = FindActor();
    if (!_actor) return Finish();
    if (_timeline) DebugManager::CheckConcurentTimelineEvents(*this, *_timeline);
    _actor->missingAnimation.clear();
    WalkOn();
}

Actor* TimelineEventACT::FindActor() const {
    if (row.actors.empty()) return nullptr;
    if (M::LM()->spawnedActors.contains(row.Actor())) return Stage::SpawnedActor(*this, row.Actor());
    Error("Actor not spawned", row.Actor());
    return nullptr;
}

void TimelineEventACT::WalkOn() {
    _phase = Phase::Walking;
    while (!_places.empty()) {
        const ActTarget place = _places.front();
        _places.pop_front();
        // Remembered even if no walk is needed, because OnArrived seats the actor at the last
        // place reached.
        _lastMark = place.mark;
        if (SetOff(place)) return;
    }
    _phase = Phase::Acting;
    OnArrived();
}

// Along the walkways from one path target to another, and otherwise straight there. False: there is no way to go.
bool TimelineEventACT::SetOff(const ActTarget& place) {
    Object& object = *_actor->object;
    PathWalker* const walker = Stage::WalkerOf(object);
    if (place.mark.target && walker && walker->Current()) {
        // Holds its own copies of the actor reference and the mark, since place belongs to a loop
        // in WalkOn that may be over when this is called.
        const auto appearThere = [actor = _actor, mark = place.mark] {
            if (actor) mark.Put(*actor);
        };
        walker->WalkTo(place.mark.target, {}, appearThere, true, place.walkAnimation);
        // If the walker has not set off, this is false and WalkOn turns to the next place.
        return IsUnderWay();
    }

    const Vec3 from = object.Position();
    // The actor is put at the goal to learn whether that moves it at all. If so, it is set back
    // and walks there, with the walker's node already that of the goal. Without a Movement it
    // simply stays at the goal.
    place.mark.Put(*_actor);
    Movement* const movement = object.Get<Movement>();
    if (!movement || from == object.Position()) return false;
    object.SetPosition(from);
    movement->GoTo(place.mark.Position(), {}, true, place.walkAnimation);
    return true;
}

// Asked every frame in place of waiting for a callback, which a walk that another row replaces never gets.
bool TimelineEventACT::IsUnderWay() const {
    const PathWalker* const walker = Stage::WalkerOf(*_actor->object);
    const Movement* const movement = _actor->object->Get<Movement>();
    // A walker that still has a target counts as under way even while its Movement stands still.
    return movement && (movement->IsMoving() || (walker && walker->GetCurrentTarget()));
}

void TimelineEventACT::OnArrived() {
    if (_lastMark) _lastMark->Seat(*_actor);
    if (_emotes.empty()) {
        _actor->Idle();
    } else if (EndsInPose()) {
        _emotesDuration = _actor->PlaySequence(_emotes, true);
    } else {
        const std::string pose = FinalPose();
        auto sequence = _emotes;
        sequence.push_back(pose);
        // The pose is played after the emotes, but its length is taken off again, so that the line
        // waits for the emotes alone: a sequence of 5 seconds with a pose of 3 leaves 2.
        _emotesDuration = _actor->PlaySequence(sequence, true) - _actor->GetAnimationDuration(Split(pose, '(').front());
    }
    // With no line to say and no time to fill, the row ends in the same frame. A negative duration
    // means as long as the emotes take.
    if (row.text.empty() && (row.duration < 0 ? _emotesDuration : row.duration) <= 0) Finish();
}

bool TimelineEventACT::EndsInPose() const {
    // Without a line the last emote is held. With one, it is held only if there are several emotes
    // and the line starts at once; otherwise the actor goes to a rest pose.
    return row.text.empty() || (_emotes.size() > 1 && _textParams.contains(AT_ONCE));
}

// What the actor goes on with. Who has spoken comes to rest as they stand and feel: "talk_sad(skl=w)" leads to
// "ambient_sad(skl=w)".
std::string TimelineEventACT::FinalPose() const {
    if (_emotes.empty()) return Actor::REST_ANIMATION;
    const std::string& last = _emotes.back();
    if (EndsInPose()) return last;
    // In "talk_sad(skl=w)" the bracket is at 8 and the underscore at 4, so the mood is "_sad" and
    // the rest "(skl=w)". The minimums turn a missing character into the end of the text, and
    // ignore an underscore inside the brackets.
    const size_t params = std::min(last.find('('), last.size()), mood = std::min(last.find('_'), params);
    const std::string inMood = Actor::REST_ANIMATION + last.substr(mood, params - mood);
    // An actor without a rest animation for this mood gets the plain one, and the parameters are
    // kept either way.
    return (_actor->GetAnimation(inMood).empty() ? Actor::REST_ANIMATION : inMood) + last.substr(params);
}

void TimelineEventACT::OnUpdate() {
    // Covers a row that has not been played as well as one that has been skipped.
    if (_phase == Phase::Waiting) return;
    if (!_actor) return Finish();
    if (_phase == Phase::Walking) {
        // Moved on before the question below, so that an arrival is noticed in the same frame.
        if (Movement* const movement = _actor->object->Get<Movement>()) movement->OnUpdate();
        if (!IsUnderWay()) WalkOn();
    }
    // Not an else: an actor that has just arrived performs at once, unless OnArrived has already
    // finished the row.
    if (_phase != Phase::Walking && !finished) Perform();
}

void TimelineEventACT::Perform() {
    const bool hasBubble = !row.text.empty() || _textParams.contains(C::SPEECH_VISUALS_ID);
    const bool isDue = _timer >= _emotesDuration || _textParams.contains(AT_ONCE);
    if (_phase == Phase::Acting && hasBubble && isDue) DisplayBubble();
    if (IsOver()) {
        if (_bubble) _bubble->Hide();
        // Worked out again after hiding this bubble, since another row may still have a story
        // bubble open. The popup for clicking on closes only if none is left.
        M::LM()->storyBubble = M::UI()->bubbleCanvas->HasOpenStoryBubble();
        if (_phase == Phase::Speaking && !M::LM()->storyBubble) M::UI()->clickToContinuePopup->CloseIfListed();
        Finish();
    }
    _timer += Time::Delta();
}

bool TimelineEventACT::IsOver() const {
    const bool timeIsUp = _timer >= (row.duration < 0 ? _emotesDuration : row.duration);
    // A row without text ends by time alone, even if it shows a speech picture.
    if (row.text.empty()) return timeIsUp;
    if (_phase != Phase::Speaking) return false;
    // A spoken line ends when the story bubble is gone. Time ends it only with the autoclose
    // parameter: a duration of 4 then closes it 4 seconds after the emotes began.
    return !M::LM()->storyBubble || !_bubble || (timeIsUp && _textParams.contains(C::AUTOCLOSE_BUBBLE_ID));
}

void TimelineEventACT::DisplayBubble() {
    _phase = Phase::Speaking;
    BubbleContent content = M::LANG()->Item(row.text);
    if (_textParams.contains(C::SPEECH_VISUALS_ID)) {
        const std::string name = Stage::Param(_textParams, C::SPEECH_VISUALS_ID);
        if (const Asset<Sprite> picture = _actor->GetSpeechVisualsSprite(name)) {
            content = picture;
        } else {
            // The bubble still appears, with the row's text in place of the picture.
            Error("The actor has no speech picture of this name", name);
        }
    }
    // The letters are looked for one by one, so "nw" sets both flags below and "ne" only the one
    // for "N".
    const std::string direction = ToUpper(Stage::Param(_textParams, C::DIRECTION_ID));
    _bubble = M::UI()->bubbleCanvas->ShowStoryBubble(
        _actor->object->Get<BubbleSpeaker>(), std::move(content),
        Bubble::GetBubbleTypeFromString(Stage::Param(_textParams, C::BUBBLE_ID), BubbleType::Simple),
        Bubble::GetTipTypeFromString(Stage::Param(_textParams, C::BUBBLE_TIP_ID), TipType::Simple),
        Contains(direction, "W"), Contains(direction, "N"));
}

void TimelineEventACT::Skip() {
    _phase = Phase::Waiting;
    TimelineEvent::Skip();
    // Looked up again because a row can be skipped without having been played.
    _actor = FindActor();
    if (!_actor) return;
    // The last place still queued is the final one. If the queue is empty, the mark reached last
    // already is.
    if (!_places.empty()) _lastMark = _places.back().mark;
    if (_lastMark) _lastMark->Put(*_actor);
    _actor->PlaySequence({FinalPose()}, true);
    if (_lastMark) _lastMark->Seat(*_actor);
}
