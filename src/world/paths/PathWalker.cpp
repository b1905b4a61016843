/*
 * Leads an actor from node to node until it stands at its target. WalkTo only records the walk;
 * ManageMovement takes the steps, asking the target at each node for the next direction, and
 * StepTo hands each one to Movement, whose callback comes back to ManageMovement. _previous and
 * _next hold the place: they are equal on a node and differ between two. EndWalk closes a walk and
 * tells one of its callbacks, whereas Halt and SetNodes break it off and tell neither.
 */
#include "world/paths/PathWalker.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "engine/skeletons/Skeleton.h"
#include "level/LevelManager.h"
#include "world/actors/Actor.h"
#include "world/actors/AnimationString.h"
#include "world/paths/Movement.h"
#include "world/paths/Node.h"

template class Registered<PathWalker>;

namespace {

constexpr float STEP_APART = .6f;  // two who walk nearer to each other look like one

Vec2 Offset(const Node& from, const Node& to) { return (to.Position() - from.Position()).XY(); }

// Of those from which a way leads to the target.
Node* NearestNode(Vec3 position, const PathTarget& target) {
    Object* const walkways = target.node->object->Parent();
    if (!walkways) return nullptr;
    const auto distance = [&](const Node& node) { return (node.Position() - position).XY().Length(); };
    Node* nearest = nullptr;
    for (Node* node : walkways->FindAllBelow<Node>())
        if (target.GuideDistance(*node) && (!nearest || distance(*node) < distance(*nearest))) nearest = node;
    return nearest;
}

}  // namespace

void PathWalker::OnCreated() {
    actor = object->Get<Actor>();
    movement = object->GetOrAdd<Movement>();
    if (actor) actor->SetPathWalker(this);
}

void PathWalker::WalkTo(PathTarget* target, Callback onSuccess, Callback onFailure, bool useStorySpeed,
                        std::string_view animationName) {
    if (!_next && target && target->node) {  // it stands off the walkways, as on a cell of the story grid
        // While _previous is empty, Current() still gives none, so ManageMovement begins with a
        // step to this node.
        _next = NearestNode(object->Position(), *target);
        if (_next) _stepDir = movement->GetDir(_next->Position());
    }
    // Refused before anything of a running walk is changed, so that walk goes on.
    if (!target || !target->node || !_next || target->node->object->Parent() != _next->object->Parent()) {
        if (onFailure) onFailure();
        return DebugManager::LogError("WalkTo failure");
    }
    // A step under way is finished first, and the new target then gives directions from the node
    // where it ends.
    _currTarget = target;
    _walking = true;
    _onSuccess = std::move(onSuccess);
    _onFailure = std::move(onFailure);
    _useStorySpeed = useStorySpeed;
    // A string that names no animation is put behind the target's default one, as an addition to
    // it.
    const bool named = !AnimationString::Parse(animationName).name.empty();
    _animationName = named ? std::string(animationName) : Concat(target->defaultAnimation, animationName);
}

void PathWalker::WalkOrAppearAt(PathTarget* target, Callback onArrival, std::string_view animationName) {
    const auto appear = [this, place = Ref<PathTarget>(target), onArrival] {
        DebugManager::LogWarning(Concat(object->name, " finds no way to ", place ? place->Path() : "its place"));
        Halt();
        if (place && place->node) PlaceOn(place->node);
        if (onArrival) onArrival();
    };
    WalkTo(target, onArrival, appear, false, animationName);
}

void PathWalker::SetNodes(Node* previous, Node* next) {
    // Between two nodes a step may be running, and its callback would later overwrite _previous.
    if (_previous != _next && movement) movement->Stop();
    _previous = previous;
    _next = next;
    _currTarget = nullptr;
    _walking = false;
}

void PathWalker::MoveToCurrentTarget() {
    if (const Node* node = Current()) object->SetPosition(node->Position());
}

void PathWalker::PlaceOn(Node* node) {
    SetNodes(node, node);
    MoveToCurrentTarget();
}

Node* PathWalker::Current() const { return _previous == _next ? _next.Get() : nullptr; }
bool PathWalker::ReachedTarget() const { return !_currTarget || Current() == _currTarget->node; }

void PathWalker::Freeze() { SetActivity(false); }
void PathWalker::Resume() { SetActivity(true); }

void PathWalker::SetActivity(bool active) {
    isActive = active;
    if (actor && actor->skeletonAnimation) actor->skeletonAnimation->speed = active ? 1 : 0;
}

void PathWalker::Idle() {
    if (actor) actor->Idle();
}

// The nodes stay as they are, so a walk that starts after a halt between two nodes completes that
// step first.
void PathWalker::Halt() {
    if (movement) movement->Stop();
    _currTarget = nullptr;
    _walking = false;
}

void PathWalker::ManageMovement() {
    if (!_walking) return;
    Node* const here = Current();
    if (!here && _next) {
        if (!movement->IsMoving()) StepTo(*_next);  // it was halted between two nodes
        return;
    }
    if (!here || !_currTarget) return EndWalk(_onFailure);

    if (ReachedTarget()) {
        // Sent before EndWalk, which clears the target that the event carries.
        if (const auto events = M::EM()) events->OnPathWalkerReachedTarget(this, _currTarget.Get());
        return EndWalk(_onSuccess);
    }
    // Asked anew at each node, so the walk follows a target whose node has changed on the way.
    const std::optional<Dir> dir = _currTarget->Guide(*here);
    Node* const next = dir ? here->Neighbour(*dir) : nullptr;
    if (!next) return EndWalk(_onFailure);
    // The walk stays open, so a later call tries the same step again.
    if (givesWay && IsTakenByOthers(*next)) return movement->Rest();
    _stepDir = *dir;
    StepTo(*next);
}

void PathWalker::StepTo(Node& next) {
    _next = &next;
    // A walker without a previous node comes from off the walkways, and goes straight to a
    // flexible node as well.
    const bool direct = next.type == NodeType::Flexible && (!_previous || _previous->type == NodeType::Flexible);
    const bool isFinal = _currTarget && &next == _currTarget->node;
    const auto arrived = [self = Ref<PathWalker>(this)] {
        if (!self) return;
        // With both nodes equal again, ManageMovement finds the walker on a node, and either
        // starts the next step or ends the walk.
        self->_previous = self->_next;
        self->ManageMovement();
    };
    movement->GoTo(next.Position(), _stepDir, arrived, direct, _useStorySpeed, isFinal, _animationName,
                   _previous ? StraightOnFrom(*_previous, next) : 0);
}

// By somebody who has set out and is nearer to its end, so that of two always one goes on.
bool PathWalker::IsTakenByOthers(const Node& next) const {
    // If A is .5 and B is .9 from the node, and they are .4 apart, B waits and A goes on. If they
    // are .7 apart, neither waits.
    const auto left = [&](const Object& walker) { return (walker.Position() - next.Position()).XY().Length(); };
    return std::ranges::any_of(M::LM()->GetActors(), [&](const Actor* other) {
        const auto* const walker = other && other != actor ? other->object->Get<PathWalker>() : nullptr;
        return walker && walker->_next == &next && other->IsWalking() && left(*walker->object) < left(*object) &&
               (walker->object->Position() - object->Position()).XY().Length() < STEP_APART;
    });
}

Node* PathWalker::NodeBehind(const Node& node) const {
    if (!_currTarget || &node == _currTarget->node) return nullptr;
    const std::optional<Dir> dir = _currTarget->Guide(node);
    return dir ? node.Neighbour(*dir) : nullptr;
}

// How far the walk leads on behind `next` without a turn.
float PathWalker::StraightOnFrom(const Node& here, const Node& next) const {
    const Vec2 first = Offset(here, next);
    float length = 0;
    const Node* at = &next;
    // After a first step of (2, 0), further steps of (3, 0) and (0, 1) give 3: the one counts, and
    // the turn ends the loop. At the target's node NodeBehind gives none.
    while (const Node* const beyond = NodeBehind(*at)) {
        const Vec2 step = Offset(*at, *beyond);
        // Taken from the places of the nodes, as a slanted link may be held under another
        // direction.
        if (DirOf(step.x, step.y) != DirOf(first.x, first.y)) break;
        length += step.Length();
        at = beyond;
    }
    return length;
}

// `tell` is a copy, as it may start the next walk.
void PathWalker::EndWalk(Callback tell) {
    // Cleared before the callback is told, or a walk that it starts would be wiped out at once.
    _currTarget = nullptr;
    _walking = false;
    _onSuccess = _onFailure = nullptr;
    if (tell) tell();
}
