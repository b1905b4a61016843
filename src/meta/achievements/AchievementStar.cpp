/*
 * Plays a star's unlocking. Unlock sets the trigger and marks the star as animating until the
 * animation calls OnUnlockAnimationEnd; an instant unlock goes straight to that end state.
 */
#include "meta/achievements/AchievementStar.h"

#include "engine/animators/Animator.h"
#include "engine/data/Class.h"

template class Registered<AchievementStar>;

void AchievementStar::Describe(Class<AchievementStar>& table) {
    table.Operation("OnUnlockAnimationEnd", &AchievementStar::OnUnlockAnimationEnd);
}

void AchievementStar::Unlock(bool instant) {
    if (instant) return OnUnlockAnimationEnd();
    _isAnimating = true;
    Needed(object->Get<Animator>()).SetTrigger("unlock");
}

void AchievementStar::OnUnlockAnimationEnd() {
    Needed(object->Get<Animator>()).SetTrigger("unlocked");
    _isAnimating = false;
}
