/*
 * Decides what an operative does between jobs. `Idle` sends it to its home station or lets it rest
 * where it is, and resting may start the fidgeting routine. Arrival at home leads through
 * `CheckTargets`, which takes a waiting job or calls `Idle` again, this time to rest at home.
 */
#include "world/operatives/Operative.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "data/balance/BalanceManager.h"
#include "engine/base/Enum.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/scene/Scenes.h"
#include "level/LevelManager.h"
#include "world/actors/Actor.h"
#include "world/stations/OperativeTarget.h"

void Operative::Idle() {
    _idleCoroutine.Stop();
    // With a dish in hand it stays where it is.
    OperativeTarget* const home = virtualItem ? nullptr : FindHome();
    if (home && Current() != home->node) {
        GoHome(*home);
    } else {
        Rest(home);
    }
    M::EM()->OnOperativeIdle(this);
}

OperativeTarget* Operative::FindHome() const {
    if (role == OperativeRole::Main) return nullptr;
    // The home is found by name alone: the role's name followed by " Home".
    const Object* const home = Scenes::FindObject(Concat(EnumName(role), " Home"));
    return home ? home->Get<OperativeTarget>() : nullptr;
}

void Operative::GoHome(OperativeTarget& home) {
    _activity = Activity::GoingHome;
    const auto onArrival = [this] {
        _activity = Activity::BetweenJobs;
        CheckTargets();
    };
    WalkTo(&home, onArrival, [this] { OnWalkHomeFailed(); });
}

// Idling anew would only try the same way again.
void Operative::OnWalkHomeFailed() { Rest(nullptr); }

void Operative::Rest(OperativeTarget* home) {
    _activity = Activity::Idle;
    if (home && !home->interactionAnimation.empty()) {
        home->PlayInteractionAnimation(this, home->interactionAnimation);
    } else {
        PathWalker::Idle();
    }
    // Equal thresholds switch the fidgeting off.
    if (!ignoreIdleAnimation && _idleMinTreshold != _idleMaxTreshold && M::LM()->IsGameplayPartCurrent())
        _idleCoroutine = StartRoutine(Fidgeting());
}

Routine Operative::Fidgeting() {
    while (true) {
        // With thresholds of 4 and 8, a random value of 0.25 waits 5 seconds.
        co_await Seconds(Lerp(_idleMinTreshold, _idleMaxTreshold, Random::Value()));
        if (!actor || !M::LM()->IsGameplayPartCurrent()) co_return;
        if (GetCurrentTarget()) continue;  // a script walks it
        const float seconds = actor->PlaySequence({"idle", Actor::REST_ANIMATION}, true);
        // The sequence plays out before the next wait begins.
        co_await Seconds(seconds);
    }
}

Routine Operative::NoCoroutine() {
    if (actor) actor->PlayAnimation(Facing{}, "no");
    co_await Seconds(M::BM()->workTime);
}
