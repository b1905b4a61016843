#pragma once

#include "input/SelectableObject.h"

// A button that takes the focus.
class SelectableButton : public SelectableObject {
public:
    bool CheckIfActive() const override;
    Object* GetInteractionGameObject(ActionButtonType) const override { return object; }
    bool TryHandleButtonEvent(ActionButtonType button, ActionButtonEventType event) override;
    bool TryHandleDirection(AxisDirection direction, AxisDirection previous, ActionButtonEventType event) override;

    // What presses it: face buttons, and directions that the stick is newly pushed in.
    std::vector<ActionButtonType> interactionButtons{ActionButtonType::ButtonRight, ActionButtonType::ButtonLeft,
                                                     ActionButtonType::ButtonUp};
    std::vector<AxisDirection> directionButtons;

    static void Describe(Class<SelectableButton>& table);

private:
    bool Press();
};
