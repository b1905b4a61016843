#pragma once

#include "ui/InputView.h"

// A view that opens over the menu.
class Popup : public InputView {
public:
    virtual void Open();
    virtual void Close();
    virtual bool Escape();  // true when it has handled the back key

    bool isOpen = false;
};
