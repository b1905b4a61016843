#include "level/props/HiddenObject.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/data/Class.h"
#include "input/ClickCallback.h"

template class Registered<HiddenObject>;

void HiddenObject::OnCreated() {
    object->GetOrAdd<ClickCallback>()->AddAction(ActionButtonEventType::ButtonDown, this, &HiddenObject::OnFindObject);
}

void HiddenObject::OnFindObject() {
    object->SetActive(false);
    M::EM()->OnHiddenObjectFound(this);
}
