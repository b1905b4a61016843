#pragma once

#include "minigames/MinigameElement.h"

// A piece that is pressed. It hands press, hold and release to its minigame.
class MinigameElementButton : public MinigameElement {
public:
    void Init() override;

private:
    bool _initialized = false;
};
