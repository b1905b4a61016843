#pragma once

#include "input/slots/SelectableSlot.h"

class SelectableSlotSelector;

// The slots below it, as the levels on a page of the bar or the places on the map. The selector beside it knows where
// the player is among them.
class SelectableMap : public Component {
public:
    SelectableSlot* FindCurrentSlot();  // may be none

    // These two are for the current slot.
    Object* GetInteractionGameObject(ActionButtonType button) const;
    bool HandleButtonEvent(ActionButtonType button, ActionButtonEventType event);

    std::vector<Ref<SelectableSlot>> slots;
    Ref<SelectableSlot> currentSlot;  // in a file: the one without a selector

    static void Describe(Class<SelectableMap>& table);
};
