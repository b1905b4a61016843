/*
 * Counts down the knocks an obstacle still takes, with a sound and a trigger for each; once none
 * are left, further knocks do nothing until Init sets the count again.
 */
#include "minigames/kinds/slider/CrushableObject.h"

#include "core/M.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "presentation/audio/AudioManager.h"

template class Registered<CrushableObject>;

void CrushableObject::Init(int crushes) {
    _crushesLeft = crushes;
    if (auto* animator = object->Get<Animator>()) animator->SetTrigger("reset");
}

void CrushableObject::Crush() {
    if (IsGone()) return;
    --_crushesLeft;
    M::AM()->PlaySound(MinigameSoundMarker::sliderCrushableObjectHit, object);
    if (auto* animator = object->Get<Animator>()) animator->SetTrigger("crush");
}
