#include "map/overview/LevelGate.h"

#include "core/C.h"
#include "core/M.h"
#include "data/profile/LevelData.h"
#include "data/sheets/main/LevelSheet.h"

namespace {

// In free-to-play every star is a difficulty of its own.
int DifficultyFor(const PlayerProfile::LevelData& saved) {
    return C::IF_ENABLE_FREE_TO_PLAY ? PlayerProfile::GetDifficultyFromStars(&saved) : M::PP()->GetCurrentDifficulty();
}

// The story is told on the difficulties that have the side objective, and always in the mystery location.
bool TellsStory(const LevelSheetData& row, int difficulty) {
    return row.HasObjectiveOnDifficulty(difficulty) || row.type == C::MYSTERY_LOCATION_TAG;
}

}  // namespace

LevelGate::State LevelGate::Of(const LevelSheetData& row, const PlayerProfile::LevelData& saved, bool hasLives) {
    const bool isSolved = row.type == C::MYSTERY_LOCATION_TAG && saved.diamond >= 0;
    if ((saved.LastStarReached() || isSolved) && !row.IsReplayable()) return State::Finished;
    if (!saved.unlocked) return State::Locked;
    return hasLives ? State::Open : State::NoLives;
}

bool LevelGate::HasLives() {
    return !C::IF_ENABLE_FREE_TO_PLAY || M::PP()->GetLifes() > 0 || M::PP()->HasInfiniteLifes();
}

LevelStart LevelGate::FromButton(const LevelSheetData& row, const PlayerProfile::LevelData& saved) {
    const int difficulty = DifficultyFor(saved);
    const bool skips =
        C::IF_ENABLE_FREE_TO_PLAY && (!TellsStory(row, difficulty) || PlayerProfile::IsLevelAdditional(row.level) ||
                                      difficulty == C::REPLAYABLE_DIFFICULTY);
    return {.level = row.level,
            .difficulty = difficulty,
            .targetTimelineType = skips ? TimelineType::Gameplay : TimelineType::Intro,
            .onCutsceneSkip = skips};
}

LevelStart LevelGate::FromMarker(const LevelSheetData& row, const PlayerProfile::LevelData& saved) {
    const int difficulty = DifficultyFor(saved);
    const bool skips = !TellsStory(row, difficulty) && PlayerProfile::IsLevelAdditional(row.level);
    return {row.level, difficulty, skips ? TimelineType::Gameplay : TimelineType::Intro};
}
