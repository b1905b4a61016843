/*
 * Plays a cutscene and calls back at its end, which may come within Play itself when there is no
 * skeleton or its animation does not start.
 */
#include "level/cutscenes/Cutscene.h"

#include "engine/data/Class.h"
#include "engine/skeletons/Skeleton.h"

template class Registered<Cutscene>;
template class Registered<SkeletonCutscene>;

void Cutscene::Play(std::function<void()> onEnd) {
    _onEnd = std::move(onEnd);
    Play();
}

void Cutscene::Finish() {
    // Called through a copy, as the callback may start this cutscene again and so replace the
    // stored one while it runs.
    if (const auto onEnd = _onEnd) onEnd();
}

void SkeletonCutscene::Describe(Class<SkeletonCutscene>& table) { table.Field<&SkeletonCutscene::skeletonAnimation>(); }

void SkeletonCutscene::Play() {
    if (!skeletonAnimation) return Finish();
    skeletonAnimation->object->SetActive(true);
    if (!skeletonAnimation->Play(skeletonAnimation->animation, false)) return Finish();
    skeletonAnimation->completed.UnsubscribeAll(this);
    skeletonAnimation->completed.Subscribe(this, [this] { Finish(); });
}

void SkeletonCutscene::Finish() {
    if (skeletonAnimation) skeletonAnimation->object->SetActive(false);
    Cutscene::Finish();
}
