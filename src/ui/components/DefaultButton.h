#pragma once

#include "engine/scene/Component.h"

// Lets Return click the button of its object, while the popup or menu around it is in front. A text that is being typed
// keeps the key for itself, and so does the controllers' focus where the game is played with one.
class DefaultButton : public Component {
protected:
    void OnFrame() override;

private:
    bool _wasListening = false;
};
