#pragma once

#include "input/SelectableObject.h"

// A scroll bar that takes the focus, and moves for as long as the stick is pushed along it.
class SelectableScrollRect : public SelectableObject {
public:
    bool TryHandleDirection(AxisDirection direction, AxisDirection previous, ActionButtonEventType event) override;

    float scrollSpeed = .1f;  // of its range, in a second of real time

    static void Describe(Class<SelectableScrollRect>& table);
};
