/*
 * Turns listed face buttons and stick directions into a click on the object's own button. Both
 * handlers end in `Press`, which checks readiness first; their result tells whether the input was
 * used.
 */
#include "input/selectables/SelectableButton.h"

#include "engine/data/Class.h"
#include "engine/widgets/controls/Button.h"

template class Registered<SelectableButton>;

void SelectableButton::Describe(Class<SelectableButton>& table) {
    table.Base<SelectableObject>();
    table.Field<&SelectableButton::interactionButtons>();
    table.Field<&SelectableButton::directionButtons>();
}

bool SelectableButton::CheckIfActive() const { return IsWidgetReady<Button>(); }

bool SelectableButton::TryHandleButtonEvent(ActionButtonType button, ActionButtonEventType event) {
    // `Press` stands last because it acts: the click must wait until event and button have
    // matched.
    return event == ActionButtonEventType::ButtonDown && std::ranges::count(interactionButtons, button) && Press();
}

bool SelectableButton::TryHandleDirection(AxisDirection direction, AxisDirection previous, ActionButtonEventType) {
    // A held stick repeats its previous direction and so does not click again.
    return direction != previous && std::ranges::count(directionButtons, direction) && Press();
}

bool SelectableButton::Press() {
    if (!CheckIfActive()) return false;
    Needed(object->Get<Button>()).OnClick({});
    return true;
}
