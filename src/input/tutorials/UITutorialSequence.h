#pragma once

#include "ui/InputView.h"

// A tutorial that leads through the popup on whose object it is. No view returns to it.
class UITutorialSequence : public InputView {
public:
    void Initialize() {}  // the popup is shown
    void Disable() {}     // the popup is hidden
};
