#include "input/InputManager.h"

#include "engine/data/Class.h"
#include "engine/input/Input.h"
#include "engine/widgets/controls/TextInput.h"
#include "input/SelectableObject.h"
#include "input/tutorials/UITutorialSequence.h"

template class Registered<InputManager>;

void InputManager::Init() {
    SetSingleplayerInput();
    _initialized = true;
}

void InputManager::SetView(InputView* view) {
    if (view == _currentView) return;
    const bool goesBack = !_viewStack.empty() && _viewStack.back() == view;
    if (!goesBack && !_currentView.As<UITutorialSequence>()) StackCurrentView();
    OnSetView(view);
}

void InputManager::ReturnToPreviousView() {
    std::erase(_viewStack, nullptr);
    if (_viewStack.empty()) return;
    const Ref<InputView> previous = _viewStack.back();
    _viewStack.pop_back();
    OnSetView(previous);
    previous->OnViewReturn();
}

void InputManager::StackCurrentView() {
    _viewStack.push_back(_currentView);
    for (int player = 0; player < std::ssize(GetActiveControllers()); ++player)
        _currentView->SaveLastSeenSelectableObject(player, _controllers[player]->CurSelectedObject());
    DeselectSelectedObjects();
    if (_viewStack.size() <= MAX_STACKED_VIEWS) return;
    if (_viewStack.front()) _viewStack.front()->Reset();
    _viewStack.pop_front();
}

void InputManager::OnSetView(InputView* view) {
    _currentView = view;
    view->OnViewActivate();
    for (int player = 0; player < std::ssize(GetActiveControllers()); ++player) {
        SelectableObject* const last = view->LastSelectableObject(player);
        if (SelectableObject* focus = last ? last : view->GetStartSelectableObject()) {
            SetSelectableObject(player, focus);
        } else {
            _controllers[player]->DeselectSelectedObject();
        }
    }
}

void InputManager::SetMultiplayerInput() { MakeControllers(Input::PLAYER_COUNT); }

void InputManager::MakeControllers(int count) {
    DeselectSelectedObjects();
    _controllers.clear();
    for (int player = 0; player < count; ++player) _controllers.push_back(std::make_shared<PlayerController>(player));
    ActivateAll();
}

void InputManager::ActivateAll() {
    for (const auto& controller : _controllers) controller->Activate();
}

// A message may be shown before `Init`, when there is no controller yet.
void InputManager::ActivatePlayer(int playerId) {
    if (playerId < std::ssize(_controllers)) _controllers[playerId]->Activate();
}

void InputManager::DeactivateAll() {
    for (const auto& controller : _controllers) controller->Deactivate();
}

std::vector<PlayerController*> InputManager::GetActiveControllers() const {
    std::vector<PlayerController*> active;
    for (const auto& controller : _controllers)
        if (controller->IsActive()) active.push_back(controller.get());
    return active;
}

void InputManager::SetSelectableObject(int playerId, SelectableObject* target) {
    _controllers.at(playerId)->SetSelectableObject(target);
}

void InputManager::SetSelectableObject(SelectableObject* target) {
    for (PlayerController* controller : GetActiveControllers()) controller->SetSelectableObject(target);
}

void InputManager::DeselectSelectedObjects() {
    for (const auto& controller : _controllers) controller->DeselectSelectedObject();
}

void InputManager::OnFrame() {
    if (!_initialized) return;
    if (activeInputField && !activeInputField->IsActiveAndEnabled()) activeInputField = nullptr;
    if (std::exchange(_inputServedUI, false)) return;
    for (const auto& controller : std::vector(_controllers))
        if (controller->IsActive()) controller->HandleInput();
}
