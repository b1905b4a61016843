#pragma once

#include "presentation/bubbles/BubbleComponent.h"

// A text or pictures, behind which the mood stands like a liquid in a glass. A simple bubble's glass is empty.
class BubbleComponentFill : public BubbleComponent {
public:
    void SetFillColor(Color color);

    void OnOpen() override;
    void ComponentSpecificUpdate() override;
    void OnMoodChanged() override;

    Color fillColor;
    Color currentColor;  // a booster's while that slows the draining

    static void Describe(Class<BubbleComponentFill>& table);
};
