/*
 * Fades one picture set of the map in or out through the alpha of its group, at once or by a
 * routine that works frame by frame.
 */
#include "map/overview/LevelMenuEnvironment.h"

#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/scene/Object.h"
#include "engine/widgets/FadeGroup.h"

template class Registered<LevelMenuEnvironment>;

void LevelMenuEnvironment::Describe(Class<LevelMenuEnvironment>& table) {
    table.Field<&LevelMenuEnvironment::enviroWheelRotation>();
}

void LevelMenuEnvironment::Fade(bool fadeIn, float seconds) {
    StopFading();
    FadeGroup& group = *object->GetOrAdd<FadeGroup>();
    // A group that was just added, or left from before, must not flash up when the object is
    // activated.
    if (!object->IsActiveSelf()) group.alpha = 0;
    object->SetActive(true);
    if (seconds > 0 && object->IsActiveInHierarchy()) {
        _fade = StartRoutine(FadeTo(fadeIn, seconds));
        return;
    }
    group.alpha = fadeIn;
    object->SetActive(fadeIn);
}

Routine LevelMenuEnvironment::FadeTo(float alpha, float seconds) {
    const Ref<FadeGroup> group = object->Get<FadeGroup>();
    while (group->alpha != alpha) {
        const float step = Time::Delta() / seconds;
        // Clamping to the reach of one frame's step lands exactly on the target, which ends the
        // loop: 0.98 with a step of 0.05 becomes 1, not 1.03.
        group->alpha = std::clamp(alpha, group->alpha - step, group->alpha + step);
        co_await NextFrame();
    }
    object->SetActive(alpha > 0);
}
