#pragma once

#include "world/paths/PathTarget.h"

class Actor;
class Movement;

// Walks from node to node until it stands at a target. Its actor updates it, and its `Movement` makes the steps.
class PathWalker : public Component {
public:
    // Begins at the next update, after the step that is under way, and replaces an earlier walk without telling.
    // It fails within the call when there can be no way, and later when a guide is missing or the target is destroyed.
    // Either callback may start another walk.
    void WalkTo(PathTarget* target, Callback onSuccess = {}, Callback onFailure = {}, bool useStorySpeed = false,
                std::string_view animationName = {});

    // As above, but where there is no way it is logged, and the walker is put there and has arrived.
    void WalkOrAppearAt(PathTarget* target, Callback onArrival, std::string_view animationName = {});

    void SetNodes(Node* previous, Node* next);  // the same twice: it stands there. Ends a walk without telling
    void MoveToCurrentTarget();                 // puts the object on the node it stands on
    void PlaceOn(Node* node);                   // both of these

    Node* Current() const;  // none during a step
    Node* GetNextNode() const { return _next; }
    PathTarget* GetCurrentTarget() const { return _currTarget; }
    bool ReachedTarget() const;  // also without a target

    void Freeze();  // neither walks nor moves a limb
    void Resume();

    virtual void OnUpdate() { ManageMovement(); }
    virtual void Idle();
    virtual void Halt();  // where it is, without telling

    bool isActive = true;        // false while frozen
    bool givesWay = false;       // lets others go first who take the same step
    Ref<PathTarget> initTarget;  // the station it was last sent to by its schedule
    Ref<Actor> actor;            // of the same object; may be none
    Ref<Movement> movement;      // of the same object

protected:
    void OnCreated() override;  // an override calls this one
    void ManageMovement();

private:
    void SetActivity(bool active);
    void StepTo(Node& next);
    bool IsTakenByOthers(const Node& next) const;
    Node* NodeBehind(const Node& node) const;  // on the way to the target
    float StraightOnFrom(const Node& here, const Node& next) const;
    void EndWalk(Callback tell);

    Ref<Node> _previous, _next;
    Dir _stepDir = Dir::N;
    Ref<PathTarget> _currTarget;
    bool _walking = false;  // outlasts a target that is destroyed
    Callback _onSuccess, _onFailure;
    bool _useStorySpeed = false;
    std::string _animationName;
};
