/*
 * Searches the scenes for the first marked button that can be pressed now, clicks it and reports
 * whether there was one.
 */
#include "ui/components/DefaultButton.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "engine/data/Class.h"
#include "engine/input/Input.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/controls/Button.h"
#include "input/ButtonBlocker.h"
#include "ui/Popup.h"
#include "ui/UIManager.h"

template class Registered<DefaultButton>;

namespace {

bool IsInFront(const Object& button) {
    // A popup above the button decides alone; a button outside of popups needs all of them closed
    // and no scene loading.
    if (const Popup* const popup = button.FindAbove<Popup>()) return popup->IsInFront();
    return M::UI()->openPopups.empty() && !M::MM()->IsLoadingScene();
}

}  // namespace

bool DefaultButton::PressInFront() {
    if (Input::IsTyping()) return false;
    for (const DefaultButton* mark : Scenes::FindAll<DefaultButton>()) {
        Button* const button = mark->object->Get<Button>();
        if (!mark->IsActiveAndEnabled() || !button || !button->IsInteractable() || !IsInFront(*mark->object)) continue;
        M::UI()->buttonBlocker->GetButtonByCaller(button)->OnClick({});
        // Stopping at the first match keeps one key press to one click.
        return true;
    }
    return false;
}
