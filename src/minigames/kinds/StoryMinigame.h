#pragma once

#include "level/Minigame.h"

// A minigame that always belongs to the story: without time, stars or a score, whoever starts it.
class StoryMinigame : public Minigame {
public:
    void Prepare(const MinigameSetup& setup) override;
};
