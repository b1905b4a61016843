/*
 * Clicks the object's toggle when the right face button goes down; other buttons, other events and
 * an object without a toggle return false and change nothing.
 */
#include "input/selectables/SelectableCheckbox.h"

#include "engine/data/Class.h"
#include "engine/widgets/controls/Toggle.h"

template class Registered<SelectableCheckbox>;

bool SelectableCheckbox::CheckIfActive() const { return IsWidgetReady<Toggle>(); }

bool SelectableCheckbox::TryHandleButtonEvent(ActionButtonType button, ActionButtonEventType event) {
    Toggle* const toggle = object->Get<Toggle>();
    if (!toggle || button != ActionButtonType::ButtonRight || event != ActionButtonEventType::ButtonDown) return false;
    toggle->OnClick({});
    return true;
}
