#pragma once

#include "minigames/kinds/search/HiddenDifference.h"

// A thing to be found that has to grow first, by stages. Its animator shows them; its collider is on from the last one.
class GrowingObject : public HiddenDifference {
public:
    void StayIdle();  // it does not grow this time
    void StartGrowing(int fromStage, int stages, float secondsForAll, std::function<void()> onGrown);
    void SetFinalState(int stages);
    void TriggerAnimation(std::string_view trigger) override;

    std::string onGrowTrigger = "stage";  // the animator's integer; 0 when it does not grow

    static void Describe(Class<GrowingObject>& table);

private:
    Routine Grow(int fromStage, int stages, float secondsForAll, std::function<void()> onGrown);
    void ShowStage(int stage) const;
    void SetPickable(bool pickable) const;
};
