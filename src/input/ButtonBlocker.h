#pragma once

#include "engine/scene/Component.h"

class Button;

// A button over the whole interface, which swallows every click but the one that a tutorial waits for.
class ButtonBlocker : public Component {
public:
    void Init();
    void Show(Button* exceptionButton = nullptr);
    void Hide();
    Button* GetBlockerButton() const { return _button; }

    bool blockerShown = false;

private:
    void Click();

    Ref<Button> _button;
    Ref<Button> _exceptionButton;
};
