#include "ui/components/DefaultButton.h"

#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "engine/data/Class.h"
#include "engine/input/Input.h"
#include "engine/widgets/controls/Button.h"
#include "ui/Popup.h"

template class Registered<DefaultButton>;

// It listens from the second frame on, so that one stroke never answers two popups in a row.
void DefaultButton::OnFrame() {
    const Popup* const popup = object->FindAbove<Popup>();
    const bool listens = popup && popup->IsInFront() && !Input::IsTyping() && !MainManager::Config->useController;
    if (!std::exchange(_wasListening, listens) || !listens) return;
    if (!Input::Keyboard(Key::Return).wentDown && !Input::Keyboard(Key::KeypadEnter).wentDown) return;
    if (auto* button = object->Get<Button>(); button && button->IsInteractable()) button->OnClick({});
}
