/*
 * Walks an object to a target in at most two straight legs, first along one axis to a corner, then
 * on to the target. GoTo stores the walk and begins the first leg, and OnUpdate spends the time of
 * each frame along the legs. On arrival FinishMovement runs the callback, which may call GoTo
 * again, so that a path of several steps can go on within the same frame. Attached objects are
 * shifted along.
 */
#include "world/paths/Movement.h"

#include "core/C.Lists.h"
#include "core/M.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "level/BoosterManager.h"
#include "world/actors/Actor.h"
#include "world/actors/AnimationString.h"

template class Registered<Movement>;

namespace {

constexpr float DISPLACEMENT_TOLERANCE = .05f;  // nobody turns for an offset as small as this
constexpr float SIDESTEP_SECONDS = .2f;         // nor, on the way, for one that is over as soon as this
constexpr float MIN_SPEED = .1f;                // so that every walk ends
// Bounds a frame in which callbacks keep starting walks of no length.
constexpr int MAX_LEGS_A_FRAME = 64;
constexpr std::string_view WALK = "walk", RUN = "run";

}  // namespace

void Movement::Describe(Class<Movement>& table) {
    table.Field<&Movement::animationToMovementRatio>();
    table.Field<&Movement::gameplaySpeed>();
    table.Field<&Movement::hurrySpeed>();
    table.Field<&Movement::storySpeed>();
    table.Field<&Movement::runSpeed>();
    table.Field<&Movement::attachedTransforms>();
}

void Movement::GoTo(Vec3 target, Dir direction, Callback callback, bool direct, bool useStorySpeed, bool isFinalTarget,
                    std::string animationName, float straightOn) {
    Detach(*this);
    _isMoving = true;
    _target = target;
    _callback = std::move(callback);
    _isFinalTarget = isFinalTarget;
    _straightOn = straightOn;
    _animationName = std::move(animationName);
    _currentSpeed = std::max(SpeedOfStep(useStorySpeed), MIN_SPEED);

    const Vec3 here = object->Position();
    // Facing east from (0, 0) to (3, 2), the corner is (3, 0). With a target of (3, 0.04) the
    // remaining offset is within the tolerance, and the walk goes straight there.
    const Vec3 corner = IsHorizontal(direction) ? Vec3{target.x, here.y, here.z} : Vec3{here.x, target.y, target.z};
    const bool turns = !direct && (target - corner).XY().Length() > DISPLACEMENT_TOLERANCE;
    BeginLeg(turns ? corner : target);
}

void Movement::GoTo(Vec3 target, Callback callback, bool useStorySpeed, std::string animationName) {
    GoTo(target, GetDir(target), std::move(callback), false, useStorySpeed, true, std::move(animationName));
}

Dir Movement::GetDir(Vec3 target) const {
    const Vec3 offset = target - object->Position();
    return DirOf(offset.x, offset.y);
}

Vec2 Movement::Heading() const { return _isMoving ? (_legEnd - object->Position()).XY().Normalized() : Vec2{}; }

float Movement::SpeedOfStep(bool useStorySpeed) const {
    if (useStorySpeed) return AnimationString::Parse(_animationName).speed.value_or(storySpeed);
    const auto boosters = M::BoosterManager();
    const float gift = boosters ? boosters->GetValue("gameplaySpeed", *object) : 0;
    return gameplaySpeed + (hurries ? hurrySpeed : 0) + gift;
}

void Movement::BeginLeg(Vec3 end) {
    _legEnd = end;
    Actor* const actor = object->Get<Actor>();
    const float distance = (end - object->Position()).XY().Length();
    if (!actor || distance <= DISPLACEMENT_TOLERANCE) return;
    // At speed 4 a leg shorter than 0.8 is a sidestep. The stretch that goes straight on behind
    // the target is added for the last leg alone.
    const bool isSidestep = distance + (end == _target ? _straightOn : 0) < SIDESTEP_SECONDS * _currentSpeed;
    // The exchange comes first, so the opening leg of a walk turns and animates the actor even
    // when it is a sidestep.
    if (std::exchange(_isUnderWay, true) && isSidestep) return;

    const AnimationString asked = AnimationString::Parse(_animationName);
    actor->SetSkeleton(asked.facing.value_or(Actor::DirectionToSkeletonType(GetDir(end))));
    const bool runs = _currentSpeed >= runSpeed && asked.name == WALK && !actor->GetAnimation(RUN).empty();
    actor->PlayAnimation(runs ? Concat(RUN, _animationName.substr(WALK.size())) : _animationName);
    actor->SetCurrentAnimationTimescale(WalkAnimationTimescale());
}

float Movement::WalkAnimationTimescale() const {
    return animationToMovementRatio > 0 ? _currentSpeed / animationToMovementRatio : 1;
}

void Movement::OnUpdate() {
    if (std::exchange(_updatedInFrame, Time::FrameNumber()) == Time::FrameNumber()) return;

    float seconds = Time::Delta();
    for (int legs = 0; legs < MAX_LEGS_A_FRAME && _isMoving && !IsDestroyed(); ++legs) {
        const Vec3 here = object->Position();
        const float needed = (_legEnd - here).XY().Length() / _currentSpeed;
        if (needed > seconds) return PlaceAt(Lerp(here, _legEnd, seconds / needed));

        // What is left of the frame goes to the next leg: at speed 2, a corner 0.05 away takes
        // 0.025 of a 0.1 second frame and leaves 0.075.
        seconds -= needed;
        if (_legEnd != _target) {
            PlaceAt(_legEnd);
            BeginLeg(_target);
            continue;
        }
        // Noted beforehand, as the callback may start a new walk and overwrite the field. After a
        // final target, that new walk waits for the next update.
        const bool endsWalk = _isFinalTarget;
        FinishMovement();
        if (endsWalk) return;
    }
}

void Movement::PlaceAt(Vec3 position) {
    const Vec3 shift = position - object->Position();
    object->SetPosition(position);
    for (Object* carried : attachedTransforms)
        if (carried) carried->SetPosition(carried->Position() + shift);
}

void Movement::FinishMovement() {
    _isMoving = false;
    _isUnderWay = !_isFinalTarget;
    PlaceAt(_target);
    // Emptied before the call, so that a GoTo inside it can store a callback of its own.
    if (const Callback callback = std::exchange(_callback, nullptr)) callback();
    _isUnderWay &= _isMoving;  // the walk may have got a nearer target during the step
}

// Gives up on the spot without running the callback, whereas Skip jumps to the target and runs it.
void Movement::Stop() { _isMoving = _isUnderWay = false; }

void Movement::Skip() {
    if (_isMoving) FinishMovement();
}

void Movement::Rest() {
    Actor* const actor = object->Get<Actor>();
    // Does nothing once the walk has ended or been stopped. Whatever follows "walk" in the
    // animation's name is carried over to the resting one.
    if (std::exchange(_isUnderWay, false) && actor && _animationName.starts_with(WALK))
        actor->PlayAnimation(Concat(Actor::REST_ANIMATION, _animationName.substr(WALK.size())));
}

void Movement::Attach(Movement& master, Object& slave) {
    if (Movement* own = slave.Get<Movement>()) {
        // Leaves the former master first, so that two do not carry it at once.
        Detach(*own);
        own->masterMovement = &master;
    }
    if (!C::ListContains(master.attachedTransforms, &slave)) master.attachedTransforms.push_back(&slave);
}

void Movement::Detach(Movement& slave) {
    if (slave.masterMovement) std::erase(slave.masterMovement->attachedTransforms, slave.object);
    slave.masterMovement = nullptr;
}
