#pragma once

#include "engine/scene/Component.h"

class Actor;
class PathTarget;
class PathWalker;
class SelectableStation;

// An actor who makes for a goal from stop to stop, and whom a tap sends home to begin again.
class ClickableActor : public Component {
public:
    void Init(PathTarget* homeTarget, bool ignoreClicksBetweenStops);
    void TryReachTarget();  // sets off for the next stop
    void OnClick();
    bool WasSentHome() const { return _wasSentHome; }

    std::vector<Ref<PathTarget>> targets;      // the stops; the last is the goal
    std::vector<Ref<Actor>> associatedActors;  // they react at each stop
    std::string walkAnimationName;

    int currentTargetIndex = 0;
    bool walks = false;  // towards a stop
    Ref<SelectableStation> currentlyOccupiedSelectableStation;

private:
    void WalkTo(PathTarget* target, bool useStorySpeed, std::string_view animation);
    Routine OnReachTarget(Ref<PathTarget> target);
    void PlayAnimationsOf(const PathTarget& stop);

    Ref<PathTarget> _homeTarget;
    bool _ignoreClicksBetweenStops = false;
    bool _targetReached = false;
    bool _wasSentHome = false;
    RoutineHandle _stay;
};
