/*
 * Decides whether a level may be started, and puts together its difficulty, its timeline and
 * whether the intro is skipped. FromButton and FromMarker build the start with different rules for
 * leaving out the story. OpenBriefing hands it to the briefing, whose play button leads to
 * MapManager::OnPlayClick.
 */
#include "map/overview/LevelStart.h"

#include "core/C.h"
#include "core/M.h"
#include "data/profile/LevelData.h"
#include "data/sheets/main/LevelSheet.h"
#include "map/overview/MapManager.h"
#include "map/results/BriefingPopup.h"
#include "ui/UIManager.h"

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

// The order decides: a finished level answers Finished even without lives, and a locked one
// Locked, so NoLives is left for levels that lack nothing else.
LevelStart::Gate LevelStart::GateOf(const LevelSheetData& row, const PlayerProfile::LevelData& saved, bool hasLives) {
    const bool isSolved = row.type == C::MYSTERY_LOCATION_TAG && saved.diamond >= 0;
    if ((saved.LastStarReached() || isSolved) && !row.IsReplayable()) return Gate::Finished;
    if (!saved.unlocked) return Gate::Locked;
    return hasLives ? Gate::Open : Gate::NoLives;
}

bool LevelStart::HasLives() {
    return !C::IF_ENABLE_FREE_TO_PLAY || M::PP()->GetLifes() > 0 || M::PP()->HasInfiniteLifes();
}

LevelStart LevelStart::FromButton(const LevelSheetData& row, const PlayerProfile::LevelData& saved) {
    const int difficulty = DifficultyFor(saved);
    const bool skips =
        C::IF_ENABLE_FREE_TO_PLAY && (!TellsStory(row, difficulty) || PlayerProfile::IsLevelAdditional(row.level) ||
                                      difficulty == C::REPLAYABLE_DIFFICULTY);
    return {row.level, difficulty, skips ? TimelineType::Gameplay : TimelineType::Intro, skips};
}

LevelStart LevelStart::FromMarker(const LevelSheetData& row, const PlayerProfile::LevelData& saved) {
    const int difficulty = DifficultyFor(saved);
    // Here a level must both tell no story and be additional, in either mode, while for a button
    // in free-to-play one of these is enough.
    const bool skips = !TellsStory(row, difficulty) && PlayerProfile::IsLevelAdditional(row.level);
    return {row.level, difficulty, skips ? TimelineType::Gameplay : TimelineType::Intro};
}

void LevelStart::OpenBriefing() const {
    // The copy keeps the start alive until the player clicks.
    M::UI()->briefingPopup->Open(level, difficulty, [start = *this] { MapManager::OnPlayClick(start); });
}
