/*
 * Keeps one thing's state and what shows it in step. InitDifference and MarkFound are
 * counterparts: each sets isFound, isActive, the check images and the copy's collider together, so
 * none of them should be changed alone. RestartToInitialState adds the "reset" trigger for both
 * the thing and its copy.
 */
#include "minigames/kinds/search/HiddenDifference.h"

#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/queries/Collider.h"

template class Registered<HiddenDifference>;

void HiddenDifference::Describe(Class<HiddenDifference>& table) {
    table.Field<&HiddenDifference::checkImages>();
    table.Field<&HiddenDifference::originalEquivalentButton>();
}

void HiddenDifference::InitDifference() {
    ToggleChecks(false);
    EnableCopy(true);
    isFound = false;
    isActive = true;
}

void HiddenDifference::MarkFound() {
    isActive = false;
    isFound = true;
    EnableCopy(false);
    ToggleChecks(true);
}

void HiddenDifference::RestartToInitialState() {
    TriggerAnimation("reset");
    InitDifference();
}

void HiddenDifference::TriggerAnimation(std::string_view trigger) {
    const Object* const copy = originalEquivalentButton ? originalEquivalentButton->object : nullptr;
    for (const Object* part : {static_cast<const Object*>(object), copy})
        if (Animator* const animator = part ? part->Get<Animator>() : nullptr) animator->SetTrigger(trigger);
}

void HiddenDifference::ToggleChecks(bool show) const {
    for (Object* check : checkImages)
        if (check) check->SetActive(show);
}

void HiddenDifference::EnableCopy(bool enabled) const {
    if (!originalEquivalentButton) return;
    if (Collider* const collider = originalEquivalentButton->object->Get<Collider>()) collider->SetEnabled(enabled);
}

// The null press is refused first, because a thing without a copy holds a null
// originalEquivalentButton, which would otherwise match it.
bool HiddenDifference::IsOrHas(const MinigameElementButton* pressed) const {
    return pressed && (pressed == this || pressed == originalEquivalentButton);
}
