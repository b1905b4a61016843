#pragma once

#include "minigames/kinds/search/MinigameSearchDifferences.h"

class Animator;
class GrowingObject;

// Each start draws some of the growing objects. They can be picked once they have grown, and all of them have to be.
class MinigameChoose : public MinigameSearchDifferences {
public:
    void OnMinigameRestart() override;
    void AddPoint() override;
    void TriggerAnimationOnActiveDifference(const std::string& trigger) override;

    int ammountOfStatesToGrow = 2;            // stages
    float timeToGrow = 1;                     // seconds through all of them
    bool allGrowingObjectsShownMode = false;  // they have grown already
    std::string goToIdleTriggerName;          // follows what is triggered on an object
    bool blockReturningToIdle = false;
    Ref<Animator> feedbackAnimator;  // hears "Feedback" of each find; may be none
    SceneEvent<> onGrowEvent;

    static void Describe(Class<MinigameChoose>& table);

protected:
    void RandomizeDifferencesToBeHidden() override;

private:
    void Grow(GrowingObject& drawn);
};
