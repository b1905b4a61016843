/*
 * Walks an actor through a list of stops, and home again on a click. TryReachTarget and OnClick
 * both go through WalkTo, whose arrival callback starts OnReachTarget as a routine. That routine
 * plays the animations, occupies the station, waits and then sets off for the next stop. Init
 * clears the targets, so they have to be filled after it.
 */
#include "world/actors/ClickableActor.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "data/balance/BalanceManager.h"
#include "engine/data/Class.h"
#include "engine/queries/Collider.h"
#include "engine/skeletons/Skeleton.h"
#include "input/selectables/SelectableStation.h"
#include "level/LevelManager.h"
#include "level/timeline/Timeline.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "ui/UIManager.h"
#include "world/actors/Actor.h"
#include "world/paths/PathWalker.h"
#include "world/places/OrderTarget.h"

void ClickableActor::Init(PathTarget* homeTarget, bool ignoreClicksBetweenStops) {
    _homeTarget = homeTarget;
    _ignoreClicksBetweenStops = ignoreClicksBetweenStops;
    targets.clear();
    associatedActors.clear();

    BoxCollider& area = *object->GetOrAdd<BoxCollider>();
    if (const Skeleton* figure = object->FindBelow<Skeleton>())
        area.size = figure->PixelBounds().Size() / PIXELS_PER_UNIT;
    // Raises the box by half its height, so that its lower edge lies at the object's origin: a box
    // 2 units high is centred at 1.
    area.offset = {0, area.size.y / 2};
}

void ClickableActor::TryReachTarget() {
    if (currentTargetIndex >= std::ssize(targets)) return;
    walks = true;
    WalkTo(targets[currentTargetIndex], true, walkAnimationName);
}

void ClickableActor::OnClick() {
    if (_targetReached || (_ignoreClicksBetweenStops && walks)) return;
    currentTargetIndex = 0;
    _wasSentHome = true;
    WalkTo(_homeTarget, false, "");
}

void ClickableActor::WalkTo(PathTarget* target, bool useStorySpeed, std::string_view animation) {
    // Ends the stay at the last stop, whose wait would otherwise send the actor onwards while it
    // walks home.
    _stay.Stop();
    if (BubbleSpeaker* speaker = object->Get<BubbleSpeaker>()) speaker->HideCurrentBubble();
    if (SelectableStation* station = std::exchange(currentlyOccupiedSelectableStation, nullptr))
        station->ResetOverrideGameObject();

    // The actor may be gone by the time the walk ends, so the callback holds a Ref and tests it.
    const auto arrived = [self = Ref<ClickableActor>(this), stop = Ref<PathTarget>(target)] {
        if (self) self->_stay = self->StartRoutine(self->OnReachTarget(stop));
    };
    if (PathWalker* walker = object->Get<PathWalker>()) walker->WalkTo(target, arrived, {}, useStorySpeed, animation);
}

Routine ClickableActor::OnReachTarget(Ref<PathTarget> target) {
    walks = false;
    PlayAnimationsOf(*target);
    // The goal ends the routine before a station is occupied or a wait begins, and from then on
    // clicks do nothing.
    if (!targets.empty() && target == targets.back()) {
        _targetReached = true;
        M::EM()->OnClickableActorReachedTarget(this, target.Get());
        co_return;
    }

    currentlyOccupiedSelectableStation = target->object->Get<SelectableStation>();
    if (currentlyOccupiedSelectableStation) currentlyOccupiedSelectableStation->SetOverrideGameObject(object);
    // Home is no stop: the index keeps the 0 that OnClick gave it, and the walk begins again with
    // the first target.
    if (target != _homeTarget) {
        ++currentTargetIndex;
        if (BubbleSpeaker* speaker = object->Get<BubbleSpeaker>())
            speaker->ShowBubble(M::UI()->ExclamationMark(), BubbleType::Simple);
    }

    co_await Seconds(M::BM()->simpleServiceRenewDelay);
    // Read after the wait, so the timeline of that moment decides whether the actor goes on.
    const Ref<Timeline> script = M::LM()->currentTimeline;
    if (script && !script->allEventsFinished) TryReachTarget();
}

void ClickableActor::PlayAnimationsOf(const PathTarget& stop) {
    Actor* const actor = object->Get<Actor>();
    if (!actor) return;
    const OrderTarget* const place = stop.object->Get<OrderTarget>();
    const bool consumes = place && !place->consumeAnimation.empty();
    actor->PlayAnimation(Actor::DirectionToSkeletonType(stop.workDirection),
                         consumes ? place->consumeAnimation : Actor::REST_ANIMATION);
    for (Actor* other : associatedActors)
        if (other) other->PlayAnimation(place ? place->storyCustomerNotServedAnimation : Actor::REST_ANIMATION);
}
