/*
 * Turns a duration into the animator's speed on the first frame, and enables the animator only
 * after that.
 */
#include "ui/components/Fader.h"

#include "engine/animators/Animator.h"
#include "engine/base/Random.h"
#include "engine/data/Class.h"

template class Registered<Fader>;

void Fader::Describe(Class<Fader>& table) {
    table.Field<&Fader::minTime>();
    table.Field<&Fader::maxTime>();
}

void Fader::OnFirstFrame() {
    const Ref<Animator> animator = object->Get<Animator>();
    // Speed is the inverse of the seconds: 4 seconds give 0.25.
    animator->speed = 1 / Duration();
    animator->SetEnabled(true);
}

float Fader::Duration() const {
    // A random pick needs 0 < minTime < maxTime; otherwise maxTime counts, then minTime, then 1.
    if (minTime > 0 && minTime < maxTime) return Random::Range(minTime, maxTime);
    return maxTime > 0 ? maxTime : minTime > 0 ? minTime : 1;
}
