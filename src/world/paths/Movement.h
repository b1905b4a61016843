#pragma once

#include "world/paths/PathTarget.h"

class Actor;

// Moves its object step by step, and keeps its actor facing the way it goes with feet that keep pace.
class Movement : public Component {
public:
    // One step: along the axis of `direction` and then across, or in a straight line when `direct`. What is left of a
    // frame at the end of a step that is not final goes to the step that the callback starts. `straightOn` is how far
    // the later steps lead the same way.
    void GoTo(Vec3 target, Dir direction, Callback callback, bool direct, bool useStorySpeed, bool isFinalTarget,
              std::string animationName, float straightOn = 0);

    // A final step, along the longer axis first.
    void GoTo(Vec3 target, Callback callback, bool useStorySpeed, std::string animationName);

    Dir GetDir(Vec3 target) const;

    void OnUpdate();  // moves once a frame, however often it is called
    void Stop();      // where it is, without the callback
    void Skip();      // to the end of the step, with the callback
    void Rest();      // between two steps of a walk: the figure stands as it walked, in its mood and with what it holds

    bool IsMoving() const { return _isMoving; }
    Vec2 Heading() const;  // of length 1; none while it stands
    float WalkAnimationTimescale() const;

    // A slave is carried along until it is detached, or makes a step of its own.
    static void Attach(Movement& master, Object& slave);
    static void Detach(Movement& slave);

    float animationToMovementRatio = 1;  // units a second that the walk animation covers at its own speed
    float gameplaySpeed = 2;             // units a second
    float hurrySpeed = 0;                // on top of that, while it `hurries`
    float storySpeed = 2;                // unless the animation string has "spd"
    float runSpeed = 3.2f;               // from this speed on, "walk" is played as "run" by a rig that has it
    bool hurries = false;                // from the next step on
    std::vector<Ref<Object>> attachedTransforms;
    Ref<Movement> masterMovement;

    static void Describe(Class<Movement>& table);

private:
    float SpeedOfStep(bool useStorySpeed) const;
    void BeginLeg(Vec3 end);
    void PlaceAt(Vec3 position);
    void FinishMovement();

    bool _isMoving = false;
    Vec3 _target;
    Vec3 _legEnd;  // the corner, or the target
    bool _isFinalTarget = false;
    float _straightOn = 0;
    bool _isUnderWay = false;  // from the first step of a walk to the end of its last
    float _currentSpeed = 0;
    std::string _animationName;
    Callback _callback;
    int64_t _updatedInFrame = -1;
};
