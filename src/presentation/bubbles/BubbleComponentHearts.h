#pragma once

#include "presentation/bubbles/BubbleComponent.h"

class BubbleHeartContainer;

// An order, crowned by the hearts that its customer has left.
class BubbleComponentHearts : public BubbleComponent {
public:
    // The part of a heart at which it is as good as empty, and that from which it is drawn full.
    static constexpr float heartMinThreshold = .1f;
    static constexpr float heartMaxThreshold = .7f;

    void OnOpen() override;
    void ComponentSpecificUpdate() override;
    void OnMoodChanged() override;
    void AnimateComponent() override;  // the last heart leaps

    std::vector<Ref<BubbleHeartContainer>> heartContainers;
    float heartSpacing = 28;       // from one middle to the next
    float heartsOverlapping = 27;  // how far they stand above the body
    Vec2 extraMargin;              // keeps the order clear of them

    static void Describe(Class<BubbleComponentHearts>& table);

private:
    int HeartCount() const;

    int _shownCount = -1;
};
