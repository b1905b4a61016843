#pragma once

#include "input/SelectableObject.h"

// A slider that takes the focus. Each push along it moves it by a step; right and up always raise the value.
class SelectableSlider : public SelectableObject {
public:
    bool CheckIfActive() const override;
    bool TryHandleDirection(AxisDirection direction, AxisDirection previous, ActionButtonEventType event) override;

    int numberOfSteps = 6;  // across the whole slider

    static void Describe(Class<SelectableSlider>& table);
};
