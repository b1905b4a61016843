#include "level/props/HiddenObject.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/data/Class.h"
#include "input/ClickCallback.h"

template class Registered<HiddenObject>;

void HiddenObject::OnCreated() {
    ClickCallback* const taps = object->GetOrAdd<ClickCallback>();
    taps->gameplayOnly = true;  // what is found before the work begins would count for nothing, and be gone
    taps->AddAction(ActionButtonEventType::ButtonDown, this, &HiddenObject::OnFindObject);
}

void HiddenObject::OnFindObject() {
    object->SetActive(false);
    M::EM()->OnHiddenObjectFound(this);
}
