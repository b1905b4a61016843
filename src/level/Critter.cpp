#include "level/Critter.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/queries/Collider.h"

template class Registered<Critter>;

void Critter::Describe(Class<Critter>& table) {
    table.Field<&Critter::critter>();
    table.Field<&Critter::hole>();
    table.Field<&Critter::showHole>();
    table.Operation("OnShowAnimationStart", &Critter::OnShowAnimationStart);
    table.Operation("OnHideAnimationEnd", &Critter::OnHideAnimationEnd);
    table.Operation("TurnOffInput", &Critter::TurnOffInput);
}

void Critter::Init() {
    showBlocked = false;
    Show(false, false, false);
}

// A trigger that no clip has taken would otherwise wait, and undo the next order.
void Critter::Show(bool show, bool animate, bool instantShow) {
    constexpr auto SHOW = "critter_show_trigger", HIDE = "critter_hide_trigger";
    const bool comesOut = instantShow || (show && !showBlocked);
    if (comesOut) M::EM()->OnCritterShowed(this);

    Animator* const animator = object->Get<Animator>();
    if (animator && animate) {
        animator->ResetTrigger(comesOut ? HIDE : SHOW);
        return animator->SetTrigger(comesOut ? SHOW : HIDE);
    }
    if (animator) animator->Rebind();
    SetOut(comesOut);
}

bool Critter::CanBeCaught() const {
    const auto* const tapArea = object->Get<Collider>();
    return visible && tapArea && tapArea->IsActiveAndEnabled();
}

void Critter::OnShowAnimationStart() { SetOut(true); }
void Critter::OnHideAnimationEnd() { SetOut(false); }

void Critter::TurnOffInput() {
    if (auto* const tapArea = object->Get<Collider>()) tapArea->SetEnabled(false);
}

void Critter::SetOut(bool out) {
    visible = out;
    if (critter) critter->SetActive(out);
    if (hole) hole->SetActive(out && showHole);
    if (auto* const tapArea = object->Get<Collider>()) tapArea->SetEnabled(out);
}
