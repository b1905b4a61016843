#pragma once

#include "engine/scene/Component.h"

// Marks the button of its object as the one that Return clicks while the popup or menu around it is in front, and no
// focus is shown. A text that is being typed keeps the key for itself.
class DefaultButton : public Component {
public:
    static bool PressInFront();  // answers whether there was one
};
