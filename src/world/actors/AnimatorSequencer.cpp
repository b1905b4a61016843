/*
 * Runs a single routine that goes through the listed triggers in order and waits before each.
 */
#include "world/actors/AnimatorSequencer.h"

#include "engine/animators/Animator.h"
#include "engine/data/Class.h"

template class Registered<AnimatorSequencer>;

void AnimatorSequencer::AnimatorTrigger::Describe(Class<AnimatorTrigger>& table) {
    table.Field<&AnimatorTrigger::animator>();
    table.Field<&AnimatorTrigger::trigger>();
}

void AnimatorSequencer::Describe(Class<AnimatorSequencer>& table) {
    table.Field<&AnimatorSequencer::delay>();
    table.Field<&AnimatorSequencer::animatorTriggers>();
}

Routine AnimatorSequencer::Triggering() {
    for (const AnimatorTrigger& next : animatorTriggers) {
        // Even an entry without an animator takes its wait: at 0.25 seconds each, the third
        // trigger fires after about 0.75.
        co_await Seconds(delay);
        if (next.animator) next.animator->SetTrigger(next.trigger);
    }
}
