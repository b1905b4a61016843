/*
 * Gathers the slots below its object anew whenever the current one is looked up, and passes
 * buttons to the slot that was found last, or to none.
 */
#include "input/slots/SelectableMap.h"

#include "engine/data/Class.h"
#include "input/slots/SelectableSlotSelector.h"

template class Registered<SelectableMap>;

void SelectableMap::Describe(Class<SelectableMap>& table) { table.Field("initialSlot", &SelectableMap::currentSlot); }

SelectableSlot* SelectableMap::FindCurrentSlot() {
    const auto below = object->FindAllBelow<SelectableSlot>(Reach::Everything);
    slots.assign(below.begin(), below.end());
    // The list has to be filled first, since a selector's getter may walk it. Its answer replaces
    // the slot from the file even when it is null.
    if (const auto* selector = object->Get<SelectableSlotSelector>()) currentSlot = selector->GetSlotFromMap(*this);
    return currentSlot;
}

Object* SelectableMap::GetInteractionGameObject(ActionButtonType button) const {
    return currentSlot ? currentSlot->GetInteractionGameObject(button) : nullptr;
}

bool SelectableMap::HandleButtonEvent(ActionButtonType button, ActionButtonEventType event) {
    return currentSlot && currentSlot->TryHandleButtonEvent(button, event);
}
