/*
 * Switches a badge's label and drives its animator with two opposite triggers.
 */
#include "map/overview/Notification.h"

#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/scene/Object.h"

template class Registered<Notification>;

void Notification::Describe(Class<Notification>& table) {
    table.Field<&Notification::labelObject>();
    table.Field<&Notification::animator>();
}

void Notification::Show(bool shown) {
    if (labelObject) labelObject->SetActive(shown);
    if (!animator) return;
    // A trigger still pending from the opposite call could otherwise fire after this one.
    animator->ResetTrigger(shown ? "stop" : "notify");
    animator->SetTrigger(shown ? "notify" : "stop");
}
