#include "level/MinigameTimeManagement.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/LevelSheet.h"
#include "engine/data/Class.h"
#include "level/LevelManager.h"

template class Registered<MinigameTimeManagement>;

namespace {

const LevelSheetData& Row() {
    static const LevelSheetData NO_LEVEL;
    return M::LM()->levelData ? *M::LM()->levelData : NO_LEVEL;
}

}  // namespace

void MinigameTimeManagement::Init() {
    Clear();
    currentDifficulty = M::PP()->GetCurrentDifficulty();
    SetupStarTresholds();
    if (Object* const layout = M::MM()->levelObject; layout && HasObjectiveOnDifficulty())
        currentSideObjective = layout->FindBelow<SideObjective>();
}

void MinigameTimeManagement::Clear() {
    Minigame::Clear();
    critterFound = false;
    useVFX = true;
    if (currentSideObjective) currentSideObjective->success = false;
    currentSideObjective = nullptr;
}

void MinigameTimeManagement::SetupStarTresholds() {
    const auto threshold = [&](int star) {
        const bool replayable = currentDifficulty == C::REPLAYABLE_DIFFICULTY;
        return ParseInt(replayable ? Row().starReplayable : Row().Star(star, currentDifficulty)).value_or(0);
    };
    star1Treshold = threshold(0);
    star2Treshold = threshold(1);
    star3Treshold = threshold(2);
}

void MinigameTimeManagement::AddScore(int points, Object*, bool) {
    score += points;
    CheckStars();
    M::EM()->OnScoreAdded(points);
}

// Free-to-play knows one goal, the third threshold.
void MinigameTimeManagement::CheckStars() {
    if (C::IF_ENABLE_FREE_TO_PLAY) {
        if (score < star3Treshold) return;
        starsReached = std::max(starsReached, 2);
    }
    const int thresholds[] = {star1Treshold, star2Treshold, star3Treshold};
    while (starsReached < std::ssize(thresholds) && score >= thresholds[starsReached])
        M::EM()->OnStarReached(++starsReached);
}

void MinigameTimeManagement::OnCritterClicked() {
    if (critterFound || !HasCritter()) return;
    critterFound = true;
    M::EM()->OnCritterFound(M::LM()->levelId);
}

bool MinigameTimeManagement::HasCritter() const { return Row().HasCritter(currentDifficulty); }

bool MinigameTimeManagement::HasObjectiveOnDifficulty() const {
    return Row().HasObjectiveOnDifficulty(currentDifficulty);
}

int MinigameTimeManagement::GetObjectiveUnlockDificultyLevel() const {
    return Row().GetObjectiveUnlockDificultyLevel();
}

bool MinigameTimeManagement::IsSuccess() const {
    if (!C::IF_ENABLE_FREE_TO_PLAY) return true;
    if (HasCritter() && !critterFound) return false;
    return !currentSideObjective || currentSideObjective->success;
}
