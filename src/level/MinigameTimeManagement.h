#pragma once

#include "level/Minigame.h"
#include "level/SideObjective.h"

// The level's own gameplay: its score, its stars, its critter and its side objective.
class MinigameTimeManagement : public Minigame {
public:
    void Init() override;
    void Clear() override;

    void AddScore(int points, Object* scoreSource, bool showLabel);
    void OnCritterClicked();

    // On the difficulty that is played; always true in the premium edition.
    bool HasCritter() const;
    bool HasObjectiveOnDifficulty() const;
    int GetObjectiveUnlockDificultyLevel() const;  // the first difficulty with a side objective; -1: none
    bool IsSuccess() const;                        // whether all that the difficulty asks besides the score is done

    int currentDifficulty = 0;
    bool critterFound = false;
    bool useVFX = true;
    Ref<SideObjective> currentSideObjective;

private:
    void SetupStarTresholds();
    void CheckStars();
};
