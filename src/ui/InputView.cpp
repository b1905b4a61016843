#include "ui/InputView.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "input/ButtonBlocker.h"
#include "input/InputManager.h"
#include "input/PlayerController.h"
#include "input/SelectableObject.h"
#include "ui/UIManager.h"
#include "ui/components/DefaultButton.h"

template class Registered<InputView>;

void InputView::Describe(Class<InputView>& table) {
    table.Field<&InputView::baseAngle>();
    table.Field<&InputView::rayiterations>();
    table.Field<&InputView::supportHoldingButton>();
    table.Field<&InputView::startSlot>();
    table.Field<&InputView::control>();
}

void InputView::CollectSelectableObjectsFromChildren() {
    ClearView();
    AddSlotsToView(object->FindAllBelow<SelectableObject>(Reach::Everything));
}

void InputView::AddSlotToView(SelectableObject* slot) { _selectableObjects.push_back(slot); }

void InputView::AddSlotsToView(const std::vector<SelectableObject*>& slots) {
    _selectableObjects.insert(_selectableObjects.end(), slots.begin(), slots.end());
}

void InputView::RemoveSlotFromView(const SelectableObject* slot) {
    const auto found = std::ranges::find(_selectableObjects, slot, &Ref<SelectableObject>::Get);
    if (found != _selectableObjects.end()) _selectableObjects.erase(found);
}

void InputView::RefreshView() { std::erase(_selectableObjects, nullptr); }

bool InputView::HasSelectableObject(const SelectableObject* slot) const {
    return slot && std::ranges::count(_selectableObjects, slot, &Ref<SelectableObject>::Get) > 0;
}

void InputView::OverrideStartSlot(SelectableObject* slot) {
    if (!slot) DebugManager::LogError("<Can't set null as start selectableObject!>");
    startSlot = slot;
}

void InputView::BeginAt(SelectableObject* slot) {
    OverrideStartSlot(slot);
    const bool hasFocus = M::IN()->CurrentView() == this && !M::IN()->GetAllControllers().front()->HidesFocus();
    if (hasFocus) M::IN()->SetSelectableObject(0, slot);
}

void InputView::SaveLastSeenSelectableObject(int playerIndex, SelectableObject* slot) {
    _lastSelectableObjects.at(playerIndex) = slot;
}

bool InputView::ProcessInputForDontRequireSelectButtons(ActionButtonType button, ActionButtonEventType event) {
    bool handled = false;
    for (SelectableObject* slot : ListeningWithoutFocus()) handled |= slot && slot->TryHandleButtonEvent(button, event);
    return handled;
}

bool InputView::ProcessDirectionInputForDontRequireSelectButtons(AxisDirection direction,
                                                                 AxisDirection previousDirection,
                                                                 ActionButtonEventType event) {
    bool handled = false;
    for (SelectableObject* slot : ListeningWithoutFocus())
        handled |= slot && slot->TryHandleDirection(direction, previousDirection, event);
    return handled;
}

void InputView::ReturnToPreviousView() {
    if (M::IN()->CurrentView() == this) M::IN()->ReturnToPreviousView();
}

// The start slot if it can have it, else the default one. Only one player can begin there.
SelectableObject* InputView::FirstFocus(int playerIndex) const {
    if (playerIndex > 0) return nullptr;
    return startSlot && startSlot->CanBeSelected() ? startSlot.Get() : GetDefaultSelectableObject();
}

SelectableObject* InputView::GetDefaultSelectableObject() const {
    SelectableObject* first = nullptr;
    for (SelectableObject* slot : _selectableObjects) {
        if (!slot || !slot->CanBeSelected()) continue;
        if (const auto* button = slot->object->Get<DefaultButton>(); button && button->IsEnabled()) return slot;
        if (!first) first = slot;
    }
    return first;
}

void InputView::SetPlayersHanlders() const {
    if (control == ControlType::Multiplayer && M::MM()->gameplayType == GameplayType::Multiplayer) {
        M::IN()->SetMultiplayerInput();
        M::IN()->ActivateAll();
        return;
    }
    M::IN()->DeactivateAll();
    if (control != ControlType::None) M::IN()->ActivatePlayer(0);
}

InputView::Selectables InputView::ListeningWithoutFocus() const {
    Selectables listening;
    for (SelectableObject* slot : _selectableObjects)
        if (slot && slot->dontRequireSelect && slot->CheckIfActive() && !M::UI()->buttonBlocker->Covers(*slot))
            listening.push_back(slot);
    return listening;
}
