/*
 * Places the marker at a hint's target and, under autoplay, taps that target. An active object is
 * what counts as a showing hint, so Show and Hide switch it, while a pause only touches its
 * children. Hiding also forgets the target and the guest.
 */
#include "level/hints/HintPointer.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/Button.h"
#include "input/PlayerController.h"
#include "level/hints/HintManager.h"
#include "level/hints/HintPoint.h"
#include "world/customers/Customer.h"

template class Registered<HintPointer>;

namespace {

constexpr Vec3 ABOVE_TARGET{0, .25f, 0};

}  // namespace

void HintPointer::DisplayHint(Component* target, Customer* served, bool show) {
    currentHintTarget = target;
    customer = served;
    if (target && show) Show();
    // The tap comes at once and does not depend on show.
    if (M::DM() && M::DM()->autoplay) Autoplay();
}

void HintPointer::Show() {
    object->SetActive(true);
    const HintPoint* const point = M::HM()->GetHintPoint(currentHintTarget);
    object->SetPosition(point ? point->object->Position() : currentHintTarget->object->Position() + ABOVE_TARGET);
}

void HintPointer::Hide() {
    object->SetActive(false);
    currentHintTarget = nullptr;
    customer = nullptr;
}

// It is drawn over the whole interface, so it must not be seen while a popup holds the game.
void HintPointer::OnAfterFrame() {
    // Only the children are switched: with the object itself inactive, IsActive would report no
    // hint during a pause.
    for (Object* part : object->Children()) part->SetActive(!M::MM() || !M::MM()->IsPaused());
}

bool HintPointer::IsActive() const { return object->IsActiveSelf(); }

void HintPointer::Autoplay() const {
    if (!currentHintTarget) return;
    // A button is pressed directly and raises no autoplay event.
    if (auto* const button = currentHintTarget.As<Button>()) return button->Press();
    Object* const subject = currentHintTarget->object;
    PlayerController::CallMouseEvent(*subject, ActionButtonEventType::ButtonDown, 0);  // the event only releases
    M::EM()->OnAutoplayTargetFound(subject);
}
