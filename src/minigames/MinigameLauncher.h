#pragma once

#include "level/Minigame.h"
#include "world/stations/Mechanics.h"

// Makes the work at a maker or a service point, or the serving of an item, a minigame. The level rests meanwhile.
class MinigameLauncher : public Mechanics {
public:
    // Each kind that a station starts has a row for each in the MasterValues worksheet, as "star1Time@MinigameAim".
    static constexpr std::string_view MASTER_VALUES = "scorePerStar star1Time star2Time star3Time";

    void Init();  // at the start of a level

    static MinigameLauncher* On(const Object& station);  // one that has nothing to start now counts as none

    void OnActionStart(Operative* operative, Action onSuccess, Action onFail) override;  // after one that still runs

    Ref<Minigame> minigame;
    std::string minigameOfLevel;  // the name of one that only some of the levels bring along
    float rest = 0;               // seconds after it in which the work is just work
    RewardMinigameType minigameType{};
    MinigameStarLook restockLook;
    float onSuccessDelay = 1;  // seconds

    static void Describe(Class<MinigameLauncher>& table);

private:
    Routine LaunchInTurn(Action onSuccess, Action onFail);
    void Launch(Action onSuccess, Action onFail);

    int _star1Treshold = 0, _star2Treshold = 0, _star3Treshold = 0;  // seconds
    int _scorePerStar = 0;
    double _restsUntil = 0;
};
