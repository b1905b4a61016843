#pragma once

#include "level/Minigame.h"

class Animator;

// Something to look at, such as a letter, until it is clicked. It has no time and cannot be lost. While it still
// unrolls, a click only shows the whole of it: it was meant for the line before.
class MinigameClickButton : public Minigame {
public:
    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void OnButtonUp(MinigameElementButton* button) override;  // none: the frame was closed
    void OnCloseMiniGameByX() override;

protected:
    void HandleNestedGameplayFinish() override {}

private:
    bool OpensAtOnce();  // whether it was still opening

    Ref<Animator> _opening;  // may be none
    float _secondsToOpen = 0;
};
