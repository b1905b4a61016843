/*
 * Names the selected field as the active one before the base selects it.
 */
#include "ui/widgets/InputField.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "input/InputManager.h"

template class Registered<Root::InputField>;

void Root::InputField::OnSelect() {
    M::IN()->activeInputField = this;
    TextInput::OnSelect();
}
