// Side objectives about where people go, and when they rest.

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "level/LevelManager.h"
#include "level/objectives/TimeoutSideObjective.h"
#include "world/actors/Actor.h"
#include "world/actors/ClickableActor.h"
#include "world/operatives/Operative.h"
#include "world/paths/PathTarget.h"

// An operative has to go to a station so many times.
class SideObjectiveReachTarget : public SideObjective {
public:
    OperativeRole operativeRole = OperativeRole::Main;
    std::string targetName;
    // While this is off, `subTargetNames` is ignored.
    bool hasMultipleTargets = false;
    std::vector<std::string> subTargetNames;  // these count too, when it has

    static void Describe(Class<SideObjectiveReachTarget>& table) {
        table.Base<SideObjective>();
        table.Field<&SideObjectiveReachTarget::operativeRole>();
        table.Field<&SideObjectiveReachTarget::targetName>();
        table.Field<&SideObjectiveReachTarget::hasMultipleTargets>();
        table.Field<&SideObjectiveReachTarget::subTargetNames>();
    }

private:
    void Start() override {
        Listen(Events().PathWalkerReachedTarget, [this](PathWalker* walker, PathTarget* target) {
            // The event is raised for path walkers in general; the cast leaves out those who are
            // not operatives.
            const auto* const operative = dynamic_cast<Operative*>(walker);
            if (!operative || operative->role != operativeRole) return;
            // Returns so that one arrival is not counted again should the main target also be
            // among the others.
            if (IsNamed(target, targetName)) return Score();
            // The search goes on after a match, so a name listed twice makes two steps of one
            // arrival.
            for (const std::string& name : subTargetNames)
                if (hasMultipleTargets && IsNamed(target, name)) Score();
        });
    }
};
template class Registered<SideObjectiveReachTarget>;

// An operative may never stand idle for long.
class SideObjectiveMoveBeforeTimeout : public TimeoutSideObjective {
public:
    OperativeRole operativeRole = OperativeRole::Main;

    static void Describe(Class<SideObjectiveMoveBeforeTimeout>& table) {
        table.Base<TimeoutSideObjective>();
        table.Field<&SideObjectiveMoveBeforeTimeout::operativeRole>();
    }

private:
    void Start() override {
        // Has to come first: it stops the countdown, and so would undo `StartTimer` if it came
        // later.
        TimeoutSideObjective::Start();
        // The operative counts as idle from the beginning, before any idle event.
        StartTimer();
        // A new target ends the wait and refills the countdown with `timeout`. With a first
        // allowance of 10 and a timeout of 5, the operative may wait 10 seconds before its first
        // target and 5 after later ones.
        Listen(Events().OperativeTargetAdded, [this](OperativeTarget*, Operative* operative) {
            if (operative->role != operativeRole) return;
            StopTimer();
            ResetTimer();
        });
        Listen(Events().OperativeIdle, [this](Operative* operative) {
            // Resumes from the filling made when the last target was added, so walking and working
            // cost no time.
            if (operative->role == operativeRole) StartTimer();
        });
    }
};
template class Registered<SideObjectiveMoveBeforeTimeout>;

// An operative has to rest for a while, so many times.
class StandStillSideObjective : public SideObjective {
public:
    std::vector<std::string> operativeNames;  // none: any
    float timeout = 10;                       // seconds

    static void Describe(Class<StandStillSideObjective>& table) {
        table.Base<SideObjective>();
        table.Field<&StandStillSideObjective::operativeNames>();
        table.Field<&StandStillSideObjective::timeout>();
    }

private:
    void Start() override {
        // Clears what an earlier run may have left behind.
        _timer = 0;
        _resting = false;
        Listen(Events().OperativeIdle,
               [this](Operative* operative) { _resting |= IsListed(operativeNames, operative); });
        // One timer and one flag serve all the listed operatives: if one has rested for 6 seconds
        // and another gets a target, the rest starts again from 0 with the next idle event.
        Listen(Events().OperativeTargetAdded, [this](OperativeTarget*, Operative* operative) {
            if (!IsListed(operativeNames, operative)) return;
            _resting = false;
            _timer = 0;
            ShowProgress(0);
        });
    }

    void OnFrame() override {
        if (!_resting || !IsRunning() || !TimeRuns()) return;
        _timer += Time::Delta();
        // With a timeout of 10, 4 seconds of rest show as 0.4.
        if (_timer < timeout) return ShowProgress(_timer / timeout);
        // One rest scores once; another idle event is needed before time is counted again. It is
        // lowered before `Score`, which may complete the objective.
        _resting = false;
        Score();
    }

    float _timer = 0;
    bool _resting = false;
};
template class Registered<StandStillSideObjective>;

// A character whom taps send back may not get to the end of its way.
class SideObjectiveStopActorFromReachingTarget : public SideObjective {
public:
    // An actor, found by its name in the level, and the animation it plays when the objective
    // fails.
    struct ActorAnimPair {
        std::string actorName, animationName;
        bool loopAnimation = false;

        static void Describe(Class<ActorAnimPair>& table) {
            table.Field<&ActorAnimPair::actorName>();
            table.Field<&ActorAnimPair::animationName>();
            table.Field<&ActorAnimPair::loopAnimation>();
        }
    };

    std::string actorName;
    std::vector<ActorAnimPair> failAnimations;  // what others do when it gets there

    static void Describe(Class<SideObjectiveStopActorFromReachingTarget>& table) {
        table.Base<SideObjective>();
        table.Field<&SideObjectiveStopActorFromReachingTarget::actorName>();
        table.Field<&SideObjectiveStopActorFromReachingTarget::failAnimations>();
    }

private:
    void Start() override {
        // Set by hand because this kind uses `Listen`: `Forbid` would set it, but leaves no room
        // for the animations after the failure.
        succeedAtTimelineEnd = true;
        Listen(Events().ClickableActorReachedTarget, [this](ClickableActor* actor, PathTarget*) {
            if (!IsNamed(actor, actorName)) return;
            // The outcome is settled and reported before the others react to it.
            Complete(false);
            for (const ActorAnimPair& reaction : failAnimations) Play(reaction);
        });
    }

    // A name that is not among the spawned actors, or whose object is gone or has no `Actor`, is
    // passed over, and the remaining reactions still play.
    static void Play(const ActorAnimPair& reaction) {
        const auto found = M::LM()->spawnedActors.find(reaction.actorName);
        if (found == M::LM()->spawnedActors.end() || !found->second) return;
        if (Actor* const actor = found->second->Get<Actor>())
            actor->PlayAnimation(reaction.animationName, reaction.loopAnimation);
    }
};
template class Registered<SideObjectiveStopActorFromReachingTarget>;
