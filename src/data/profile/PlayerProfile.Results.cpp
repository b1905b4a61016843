/*
 * Turns a played level into lasting progress. HandleScore pays the score and records stars,
 * critter and side objective; CompleteLevel then marks the level completed, moves the current
 * level on, tells the listeners and saves. An unforced first completion depends on the marks that
 * HandleScore sets, so the score has to be handled first. In those marks a negative number means
 * missing, and 0 or more means earned.
 */
#include <algorithm>

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "core/debug/DebugManager.h"
#include "data/profile/ProfileContent.h"
#include "data/profile/Slot.h"
#include "data/records/BoosterData.h"
#include "engine/base/Strings.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/objectives/SideObjective.h"

using LevelData = PlayerProfile::LevelData;
using ProfileContent::IsMultiplayer;

namespace {

constexpr auto SOURCE_TYPE = "LevelComplete";

const MinigameTimeManagement& Played() { return *M::LM()->MainGameplay(); }

bool IsMystery(std::string_view levelId) {
    return LevelManager::GetLevelType(levelId) == LevelManager::LevelType::MysteryLocation;
}

// Lifts a star, a critter or a side objective to the difficulty that was played. True when it was missing.
bool RaiseToDifficulty(int& mark) { return std::exchange(mark, std::max(mark, Played().currentDifficulty)) < 0; }

// True when this is the level's first completion.
bool MarkCompleted(std::string_view levelId, LevelData& level, bool forced) {
    if (C::IF_ENABLE_FREE_TO_PLAY) {
        // In free to play a mystery location is completed by the first call, whatever its marks
        // say.
        if (IsMystery(levelId)) return !std::exchange(level.completed, true);
        // Other levels need their diamond here unless they are additional ones. This comes before
        // the test of forced, so forcing does not get round it.
        if (level.diamond < 0 && !PlayerProfile::IsLevelAdditional(levelId)) return false;
    }
    // Without force the first star is required, and a level completed before stops here with
    // false.
    if (!forced && (level.completed || level.stars[0] < 0)) return false;
    // A forced completion may come without a star, so the first one is given at the played
    // difficulty.
    if (level.stars[0] < 0) level.stars[0] = Played().currentDifficulty;
    if (IsMystery(levelId)) RaiseToDifficulty(level.diamond);  // its crown is for solving it
    // exchange hands back the old value, so a repeated forced completion still answers false.
    return !std::exchange(level.completed, true);
}

}  // namespace

PlayerProfile::ResultFlags PlayerProfile::HandleScore(std::string levelId) {
    ResultFlags earned = {};
    const auto level = GetLevelData(levelId);
    if (!level) {
        DebugManager::LogWarning(Concat("Level ", levelId, " has no record to keep a score in."));
        return earned;
    }

    // The score is paid on replays too, which is why this stands before the return for replayed
    // free-to-play levels.
    AddVirtualCurrency(Played().GetScore(), SOURCE_TYPE, levelId);
    if (C::IF_ENABLE_FREE_TO_PLAY && M::LM()->replayingLevelF2P) return earned;

    RecordStars(levelId, earned);
    RecordCritter(levelId, *level, earned);
    RecordSideObjective(levelId, *level, earned);
    if (!C::IF_ENABLE_FREE_TO_PLAY) return earned;

    // An objective that came with a lower difficulty counts as met once the player is past that.
    const int objectiveDifficulty = Played().GetObjectiveUnlockDificultyLevel();
    // With an objective that comes at difficulty 1, a player on difficulty 2 who lacks the diamond
    // gets it with the mark 1.
    if (level->diamond < 0 && Played().currentDifficulty > objectiveDifficulty) level->diamond = objectiveDifficulty;
    // Free to play reports all flags as earned, also those that were earned on an earlier play.
    earned.fill(true);
    return earned;
}

void PlayerProfile::RecordStars(const std::string& levelId, ResultFlags& earned) {
    // This has to be a copy, because TrySetStar changes the stars in place. Without it a star just
    // set could not be told from an old one. The level's record must exist, which HandleScore has
    // checked.
    const auto before = GetLevelData(levelId)->stars;
    const LevelSheetData* row = ProfileContent::LevelRows().Find(levelId);
    for (int star = 0; star < std::ssize(before); ++star) {
        // A star raised from difficulty 0 to 1 makes TrySetStar answer true, yet it was there
        // before, so it is neither animated nor paid again.
        if (!TrySetStar(levelId, star) || before[star] >= 0) continue;
        earned[star] = true;
        LevelManager::currentLevelScoreAnimationData.AnimateStarByIndex(star);
        if (row) PayReward(row->GetPremiumCurrencyForDifficulty(GetCurrentDifficulty()), "NewStarReward_", levelId);
    }
}

void PlayerProfile::RecordCritter(const std::string& levelId, LevelData& level, ResultFlags& earned) {
    // RaiseToDifficulty changes the mark, so critterFound has to be tested first. A mark of -1
    // played at difficulty 1 becomes 1 and is rewarded; a mark of 1 played at 2 becomes 2 without
    // a reward.
    if (!Played().critterFound || !RaiseToDifficulty(level.critter)) return;
    earned[MinigameTimeManagement::CRITTER_DIAMOND_INDEX] = true;
    LevelManager::currentLevelScoreAnimationData.AnimateCritter(true);
    if (!C::IF_ENABLE_FREE_TO_PLAY) PayReward(1, "CritterFoundReward_", levelId);
}

void PlayerProfile::RecordSideObjective(const std::string& levelId, LevelData& level, ResultFlags& earned) {
    const SideObjective* objective = Played().currentSideObjective;
    // A level without a side objective leaves the answer to the gameplay itself.
    const bool met = objective ? objective->success : Played().HasObjectiveOnDifficulty();
    if (!met || !RaiseToDifficulty(level.diamond)) return;
    earned[MinigameTimeManagement::SIDE_OBJECTIVE_DIAMOND_INDEX] = true;
    LevelManager::currentLevelScoreAnimationData.AnimateDiamond(true);
    if (!C::IF_ENABLE_FREE_TO_PLAY) PayReward(1, "SideObjectiveReward_", levelId);
}

void PlayerProfile::PayReward(int amount, std::string_view reason, std::string_view levelId) {
    // Multiplayer pays no premium currency, though the mark, flag and animation stay.
    if (!IsMultiplayer()) AddPremiumCurrency(amount, SOURCE_TYPE, Concat(reason, levelId));
}

// Answers true when the star was changed, which includes a rise to a higher difficulty. An unknown
// level or an index outside the stars gives false.
bool PlayerProfile::TrySetStar(std::string_view levelId, int starIndex) {
    const auto level = GetLevelData(levelId);
    if (!level || starIndex < 0 || starIndex >= std::ssize(level->stars)) return false;
    int& star = level->stars[starIndex];
    const MinigameTimeManagement& played = Played();

    if (C::IF_ENABLE_FREE_TO_PLAY) {
        // Each difficulty has one star, and a win brings those of the lower ones with it.
        const bool won = played.starsReached >= 1 && played.currentDifficulty >= starIndex;
        // A win at difficulty 1 gives stars 0 and 1, but not 2. A mystery location gets star 0
        // even without a win.
        if (star >= 0 || !(won || (starIndex == 0 && IsMystery(levelId)))) return false;
        star = 0;
        return true;
    }
    // With two stars reached at difficulty 1, stars 0 and 1 are lifted to 1 if they were lower. A
    // star already earned at difficulty 2 keeps its mark.
    if (starIndex >= played.starsReached || star >= played.currentDifficulty) return false;
    star = played.currentDifficulty;
    return true;
}

void PlayerProfile::CompleteLevel(std::string levelId, bool forceComplete) {
    const auto level = GetLevelData(levelId);
    if (!level) return;
    // Comes before MoveOnFrom, which opens the next level only once this one counts as completed.
    const bool firstComplete = MarkCompleted(levelId, *level, forceComplete);
    MoveOnFrom(levelId);
    if (M::LM()->MainGameplay()) level->bestScore = std::max(level->bestScore, Played().GetScore());
    HandleHintAutoDisable(levelId, firstComplete);
    M::EM()->OnLevelComplete(levelId, firstComplete, M::LM()->coinsEarned);
    ForcedSave();
}

// A level's boosters are stored with its unlocking, so that a player who never sees the map after it has them too.
void PlayerProfile::MoveOnFrom(const std::string& levelId) {
    const std::string next = GetNextLevel(levelId);
    if (IsLevelUnlocked(next) || !IsLevelCompleted(levelId)) return AdvanceTo(levelId);
    if (next.empty()) return;

    // This also unlocks the next level, so completing the same level again takes the return above
    // and the boosters are not given twice.
    SetCurrentLevel(next);
    for (const BoosterData* booster : ProfileContent::Boosters())
        if (booster->UnlockLevel() == next) AddBooster(booster->id, booster->countGainedOnUnlock);
    if (!C::IF_ENABLE_FREE_TO_PLAY) SetCurrentEpisode(GetEpisodeIdFromLevelName(next));
    if (GetLocationFromLevelName(levelId) != GetLocationFromLevelName(next)) _locationTransition = {levelId, next};
}

// The current level of the gameplay type only ever moves forward.
void PlayerProfile::AdvanceTo(std::string_view levelId) {
    // With level 3 as the current one, level 5 becomes current, while a replay of level 2 changes
    // nothing.
    if (GetLevelNumber(levelId) > GetLevelNumber(GetNextLevel())) SetCurrentLevel(levelId);
}

void PlayerProfile::HandleHintAutoDisable(std::string_view levelId, bool firstComplete) {
    const MainConfig& config = *MainManager::Config;
    // Only the first completion turns the hints off, so a player who turns them on again keeps
    // them through a replay.
    if (firstComplete && config.disableHintsAfterCertainLevel && config.lastLevelWithHints == levelId)
        SetCurrentShowHints(false);
}

// Without an argument this gives the current level of the gameplay type, not the one after it.
std::string PlayerProfile::GetNextLevel() const {
    return IsMultiplayer() ? GetCurrentMultiplayerLevel() : GetCurrentSingleplayerLevel();
}

std::string PlayerProfile::GetCurrentSingleplayerLevel() const { return GetSelectedSlot().currentLevel; }
std::string PlayerProfile::GetCurrentMultiplayerLevel() const { return GetSelectedSlot().currentMultiLevel; }

// Making a level current also unlocks it, if it has a record. An empty id is ignored, so the
// current level cannot be cleared this way.
void PlayerProfile::SetCurrentLevel(std::string_view levelId) {
    if (levelId.empty()) return;
    if (const auto level = GetLevelData(levelId)) level->unlocked = true;
    Slot& slot = GetSelectedSlot();
    (IsMultiplayer() ? slot.currentMultiLevel : slot.currentLevel) = levelId;
}

std::string PlayerProfile::GetLastPlayedLevel() const { return GetSelectedSlot().lastPlayedLevel; }

void PlayerProfile::SetLastPlayedLevel(std::string_view levelId) {
    // While the slot has no current singleplayer level, the last played one is noted without
    // advancing anything.
    if (!GetSelectedSlot().currentLevel.empty()) AdvanceTo(levelId);
    GetSelectedSlot().lastPlayedLevel = levelId;
}

bool PlayerProfile::IsLevelUnlocked(std::string_view levelId) const {
    const auto level = GetLevelData(levelId);
    return level && level->unlocked;
}

bool PlayerProfile::IsLevelCompleted(std::string_view levelId) const {
    const auto level = GetLevelData(levelId);
    return level && level->completed;
}

int PlayerProfile::GetDifficultyFromStars(const LevelData* level) {
    // A mark of 0 is an earned star, so marks of 1, 0 and -1 count as 2. A null level counts as 0.
    return level ? std::ranges::count_if(level->stars, [](int star) { return star >= 0; }) : 0;
}
