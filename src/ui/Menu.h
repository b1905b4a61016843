#pragma once

#include "ui/InputView.h"

// A view that fills the screen; each content has one.
class Menu : public InputView {
public:
    virtual void Enable();
    virtual void Disable();
};
