#pragma once

#include "input/SelectableObject.h"

// A toggle that takes the focus. The confirm button flips it.
class SelectableCheckbox : public SelectableObject {
public:
    bool CheckIfActive() const override;
    bool TryHandleButtonEvent(ActionButtonType button, ActionButtonEventType event) override;
};
