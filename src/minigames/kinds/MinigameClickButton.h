#pragma once

#include "level/Minigame.h"

// Something to look at, such as a letter, until it is clicked. It has no time and cannot be lost.
class MinigameClickButton : public Minigame {
public:
    void OnUpdate(float) override {}
    void OnButtonUp(MinigameElementButton*) override { OnMinigameFinish(false); }

protected:
    void HandleNestedGameplayFinish() override {}
};
