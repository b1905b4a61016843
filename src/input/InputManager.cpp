#include "input/InputManager.h"

#include "core/C.h"
#include "engine/data/Class.h"
#include "engine/input/Input.h"
#include "ui/InputView.h"

template class Registered<InputManager>;

void InputManager::SetView(InputView* view) {
    if (view == _currentView) return;
    if (_currentView) _previousViews.push_back(_currentView);
    if (_previousViews.size() > MAX_STACKED_VIEWS) _previousViews.erase(_previousViews.begin());
    _currentView = view;
}

void InputManager::ReturnToPreviousView() {
    std::erase(_previousViews, nullptr);
    if (_previousViews.empty()) return;
    _currentView = _previousViews.back();
    _previousViews.pop_back();
}

void InputManager::OnFrame() {
    if (_initialized && Input::Action(0, "Escape").wentDown) C::EscapeContent();
}
