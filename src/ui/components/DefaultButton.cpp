#include "ui/components/DefaultButton.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "engine/data/Class.h"
#include "engine/input/Input.h"
#include "engine/widgets/controls/Button.h"
#include "ui/Popup.h"
#include "ui/UIManager.h"

template class Registered<DefaultButton>;

namespace {

bool IsInFront(const Object& button) {
    if (const Popup* const popup = button.FindAbove<Popup>()) return popup->IsInFront();
    return M::UI()->openPopups.empty() && !M::MM()->IsLoadingScene();
}

}  // namespace

// It listens from the second frame on, so that one stroke never answers two popups in a row.
void DefaultButton::OnFrame() {
    const bool listens = IsInFront(*object) && !Input::IsTyping() && !MainManager::Config->useController;
    if (!std::exchange(_wasListening, listens) || !listens) return;
    if (!Input::Keyboard(Key::Return).wentDown && !Input::Keyboard(Key::KeypadEnter).wentDown) return;
    if (auto* button = object->Get<Button>(); button && button->IsInteractable()) button->OnClick({});
}
