#pragma once

#include <deque>
#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "input/PlayerController.h"

class ControllerCursor;
class InputView;
class TextInput;

// The input hub: it knows which view the players are in and which they came from, and lets each of them act.
class InputManager : public Component {
public:
    void Init();
    bool Initialized() const { return _initialized; }
    void Clear() {}  // for the loader

    InputView* CurrentView() const { return _currentView; }
    void SetView(InputView* view);  // stacks the current one
    void ReturnToPreviousView();    // passes over those that are gone; with none left the current one stays

    void SetSingleplayerInput() { MakeControllers(1); }
    void SetMultiplayerInput();
    void ActivateAll();
    void ActivatePlayer(int playerId);
    void DeactivateAll();
    std::vector<PlayerController*> GetActiveControllers() const;  // they are the first ones, in order

    void SetSelectableObject(int playerId, SelectableObject* target);
    void SetSelectableObject(SelectableObject* target);  // for every active player
    void DeselectSelectedObjects();

    // A widget has taken this frame's click, so the players' next turn is left out.
    void SetInputServedUI(const Object* /*caller*/) { _inputServedUI = true; }
    bool InputServedUI() const { return _inputServedUI; }

    bool controlAllowed = false;  // whether taps reach the level
    Ref<TextInput> activeInputField;
    Ref<ControllerCursor> controllerCursor;  // may be none

protected:
    void OnFrame() override;

private:
    static constexpr size_t MAX_STACKED_VIEWS = 4;

    void MakeControllers(int count);
    void StackCurrentView();
    void OnSetView(InputView* view);

    std::vector<std::shared_ptr<PlayerController>> _controllers;  // by player; what one does may replace them all
    Ref<InputView> _currentView;
    std::deque<Ref<InputView>> _viewStack;  // the oldest first
    bool _inputServedUI = false;
    bool _initialized = false;
};
