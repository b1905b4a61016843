#pragma once

#include "level/Minigame.h"
#include "world/stations/Mechanics.h"

// Makes the work at a maker or a service point, or the serving of an item, a minigame. The level rests meanwhile.
class MinigameLauncher : public Mechanics {
public:
    void Init();  // at the start of a level

    static MinigameLauncher* On(const Object& station);  // one without a minigame counts as none

    void OnActionStart(Operative* operative, Action onSuccess, Action onFail) override;

    Ref<Minigame> minigame;
    RewardMinigameType minigameType{};
    MinigameStarLook restockLook;
    float onSuccessDelay = 1;  // seconds

    static void Describe(Class<MinigameLauncher>& table);

private:
    int _star1Treshold = 0, _star2Treshold = 0, _star3Treshold = 0;  // seconds
    int _scorePerStar = 0;
};
