#include "input/selectables/SelectableButtonGroup.h"

#include "core/Extensions.h"
#include "core/M.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/Button.h"
#include "input/InputManager.h"
#include "input/glyphs/ControllerHints.h"
#include "ui/UIManager.h"

template class Registered<SelectableButtonGroup>;

namespace {

bool IsInteractable(const Button* button) {
    return button && button->IsEnabled() && button->object->IsActiveSelf() && button->IsInteractable();
}

}  // namespace

void SelectableButtonGroup::ButtonGroupElement::Describe(Class<ButtonGroupElement>& table) {
    table.Field("interactionButton", &ButtonGroupElement::interactionButton);
    table.Field("actionType", &ButtonGroupElement::actionType);
    table.Field("hintMatch", &ButtonGroupElement::hintMatch);
}

void SelectableButtonGroup::Describe(Class<SelectableButtonGroup>& table) {
    table.Base<SelectableObject>();
    table.Field("interactions", &SelectableButtonGroup::interactions);
    table.Field("showHints", &SelectableButtonGroup::showHints);
}

// The button of an element that cannot be pressed uses the press up all the same.
bool SelectableButtonGroup::TryHandleButtonEvent(ActionButtonType button, ActionButtonEventType event) {
    const auto element = std::ranges::find(interactions, button, &ButtonGroupElement::actionType);
    if (element == interactions.end() || !CheckIfActive() || event != ActionButtonEventType::ButtonDown) return false;
    if (IsInteractable(element->interactionButton)) element->interactionButton->OnClick({});
    return true;
}

void SelectableButtonGroup::OnHover(int playerId) {
    SelectableObject::OnHover(playerId);
    if (!showHints) return;
    _hintedPlayers.insert(playerId);
    ShowHintsTo(playerId);
}

void SelectableButtonGroup::OnDeselect(int playerId) {
    SelectableObject::OnDeselect(playerId);
    if (_hintedPlayers.erase(playerId)) M::UI()->HideAllHintsForPlayer(playerId);
}

// Buttons may move, come and go.
void SelectableButtonGroup::OnAfterFrame() {
    for (const int player : _hintedPlayers) ShowHintsTo(player);
}

void SelectableButtonGroup::ShowHintsTo(int playerId) const {
    if (!InputManager::UsesController()) return;
    for (const auto& [button, actionType, place] : interactions) {
        if (button && button->object->IsActiveSelf()) {
            Object& hint = ControllerHints::Show(playerId, actionType, IsInteractable(button));
            if (place) Extensions::MatchOther(hint, *place);
        } else {
            ControllerHints::Hide(playerId, actionType);
        }
    }
}
