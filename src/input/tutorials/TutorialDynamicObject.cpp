/*
 * Brings a notice in by scaling it up from nothing, and takes it away by shrinking it, on a flight
 * to its exit target if it has one. Show and Hide start the tweens, whose ends call OnShowEnd and
 * OnHideEnd; isHiding marks the time between Hide and its end.
 */
#include "input/tutorials/TutorialDynamicObject.h"

#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "ui/widgets/Text.h"

template class Registered<TutorialDynamicObject>;

void TutorialDynamicObject::Describe(Class<TutorialDynamicObject>& table) {
    table.Field<&TutorialDynamicObject::messageText>();
    table.Field<&TutorialDynamicObject::exitTarget>();
    table.Field<&TutorialDynamicObject::startPosition>();
    table.Field<&TutorialDynamicObject::targetExitScale>();
    table.Field<&TutorialDynamicObject::animationsTime>();
    table.Field<&TutorialDynamicObject::showAnimationTriggers>();
}

void TutorialDynamicObject::Show(const std::string& textKey) {
    // A notice called back while it leaves first ends that departure, so the subscribers waiting
    // for it are still told.
    if (isHiding) OnHideEnd();
    object->SetActive(true);
    if (messageText) messageText->SetKey(textKey);
    object->SetAnchoredPosition(startPosition);
    object->SetScale({0, 0});
    Tweens::Scale(object, {1, 1}, {.seconds = animationsTime, .ease = Ease::OutBack, .realTime = true, .onEnd = [this] {
                                       OnShowEnd();
                                   }});
}

void TutorialDynamicObject::Hide() {
    if (isHiding || !object->IsActiveSelf()) return;
    isHiding = true;
    // The tween of Show may still be growing the notice and would work against the shrinking.
    Tweens::Stop(object);
    if (exitTarget) Tweens::Move(object, exitTarget->Position(), {.seconds = animationsTime, .realTime = true});
    Tweens::Scale(
        object, targetExitScale,
        {.seconds = animationsTime, .ease = Ease::InBack, .realTime = true, .onEnd = [this] { OnHideEnd(); }});
}

void TutorialDynamicObject::OnShowEnd() {
    if (auto* const animator = object->Get<Animator>())
        for (const std::string& trigger : showAnimationTriggers) animator->SetTrigger(trigger);
}

void TutorialDynamicObject::OnHideEnd() {
    // Cleared before the subscribers are called, so that one of them may call Show at once.
    isHiding = false;
    Tweens::Stop(object);
    object->SetActive(false);
    OnNextHide.RaiseAndClear();
}

// Its screen has gone, and would bring it back.
void TutorialDynamicObject::OnDeactivated() {
    if (!object->IsActiveSelf()) return;
    OnHideEnd();
}
