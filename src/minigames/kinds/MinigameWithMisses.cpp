/*
 * Moves an optional marker to the pointer when a touch finds nothing, then raises an event. The
 * marker's animation is a separate operation that takes the trigger's name.
 */
#include "minigames/kinds/MinigameWithMisses.h"

#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "minigames/MinigamePopup.h"

void MinigameWithMisses::Describe(Class<MinigameWithMisses>& table) {
    table.Base<Minigame>();
    table.Field<&MinigameWithMisses::falseObject>();
    table.Field<&MinigameWithMisses::onMiss>();
    table.Operation("ShowFalseWithAnimationName", &MinigameWithMisses::ShowFalseWithAnimationName);
}

void MinigameWithMisses::Miss() {
    // The marker keeps its own depth. Without a marker or a popup, the event is still raised.
    if (falseObject && minigamePopup)
        falseObject->SetPosition({minigamePopup->PointerPosition(), falseObject->Position().z});
    // Comes after the move, so that listeners find the marker in place.
    onMiss.Raise();
}

void MinigameWithMisses::ShowFalseWithAnimationName(const std::string& trigger) const {
    if (Animator* const animator = falseObject ? falseObject->Get<Animator>() : nullptr) animator->SetTrigger(trigger);
}
