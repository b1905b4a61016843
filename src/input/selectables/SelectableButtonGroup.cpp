/*
 * Shares one focus among several buttons by sending each face button to the element that
 * `ElementFor` picks. Presses and hints both go through that choice, so a hint stands for the
 * button that a press would click. Hovering puts a player into `_hintedPlayers`, whose hints are
 * renewed after each frame until the focus leaves.
 */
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
    table.Field<&ButtonGroupElement::interactionButton>();
    table.Field<&ButtonGroupElement::actionType>();
    table.Field<&ButtonGroupElement::hintMatch>();
}

void SelectableButtonGroup::Describe(Class<SelectableButtonGroup>& table) {
    table.Base<SelectableObject>();
    table.Field<&SelectableButtonGroup::interactions>();
    table.Field<&SelectableButtonGroup::showHints>();
}

// The button of an element that cannot be pressed uses the press up all the same.
bool SelectableButtonGroup::TryHandleButtonEvent(ActionButtonType button, ActionButtonEventType event) {
    const bool isNamed = std::ranges::count(interactions, button, &ButtonGroupElement::actionType) > 0;
    // Face buttons that no element names are left unused, as are releases and presses while the
    // group is inactive.
    if (!isNamed || !CheckIfActive() || event != ActionButtonEventType::ButtonDown) return false;
    const ButtonGroupElement* const element = ElementFor(button);
    if (element && IsInteractable(element->interactionButton)) element->interactionButton->OnClick({});
    return true;
}

// With two elements on one face button, the first visible but disabled and the second enabled, the
// second is returned. If both are disabled but visible, it is the first, whose hint then shows
// grey.
const SelectableButtonGroup::ButtonGroupElement* SelectableButtonGroup::ElementFor(ActionButtonType button) const {
    const ButtonGroupElement* seen = nullptr;
    for (const ButtonGroupElement& element : interactions) {
        if (element.actionType != button || !element.interactionButton) continue;
        if (IsInteractable(element.interactionButton)) return &element;
        if (!seen && element.interactionButton->object->IsActiveSelf()) seen = &element;
    }
    return seen;
}

void SelectableButtonGroup::OnHover(int playerId) {
    SelectableObject::OnHover(playerId);
    if (!showHints) return;
    _hintedPlayers.insert(playerId);
    ShowHintsTo(playerId);
}

void SelectableButtonGroup::OnDeselect(int playerId) {
    SelectableObject::OnDeselect(playerId);
    // `erase` gives 0 for a player who got no hints from this group, and then nothing is hidden.
    if (_hintedPlayers.erase(playerId)) M::UI()->HideAllHintsForPlayer(playerId);
}

// Buttons may move, come and go.
void SelectableButtonGroup::OnAfterFrame() {
    for (const int player : _hintedPlayers) ShowHintsTo(player);
}

void SelectableButtonGroup::ShowHintsTo(int playerId) const {
    if (!InputManager::UsesController()) return;
    // Elements that share a face button get the same answer from `ElementFor`, so they do not
    // fight over the one hint.
    for (const ButtonGroupElement& each : interactions) {
        if (const ButtonGroupElement* const element = ElementFor(each.actionType)) {
            Object& hint = ControllerHints::Show(playerId, each.actionType, IsInteractable(element->interactionButton));
            if (element->hintMatch) Extensions::MatchOther(hint, *element->hintMatch);
        } else {
            // The last button for this face button may have vanished since the frame before, and
            // its hint must go with it.
            ControllerHints::Hide(playerId, each.actionType);
        }
    }
}
