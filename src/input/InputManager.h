#pragma once

#include "engine/scene/Component.h"

class InputView;

// The input hub: it knows which view the player is in, and hears the back key.
class InputManager : public Component {
public:
    void Init() { _initialized = true; }

    InputView* CurrentView() const { return _currentView; }
    void SetView(InputView* view);  // stacks the current one
    void ReturnToPreviousView();
    void DeselectSelectedObjects() {}
    void Clear() {}

    bool controlAllowed = false;  // whether taps reach the level

protected:
    void OnFrame() override;

private:
    static constexpr size_t MAX_STACKED_VIEWS = 16;

    bool _initialized = false;
    Ref<InputView> _currentView;
    std::vector<Ref<InputView>> _previousViews;
};
