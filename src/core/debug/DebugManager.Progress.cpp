/*
 * Changes the player's progress for testing: finished levels, currency, lives, tutorials and
 * achievements. ForceComplete ends the running minigame through CompleteLevel, using the level's
 * own scoring. CompleteLevels instead edits the profile directly, walking the levels in the
 * profile's order up to a target and opening the one after it. The helpers above these methods do
 * the work for a single level.
 */
#include "core/debug/DebugManager.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/ConfigManager.h"
#include "data/balance/BalanceManager.h"
#include "data/profile/Slot.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/base/Strings.h"
#include "input/tutorials/TutorialsSheet.h"
#include "input/tutorials/UITutorialSequence.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/objectives/SideObjective.h"
#include "meta/achievements/AchievementsConfig.h"
#include "meta/economy/CurrencyCanvas.h"
#include "ui/UIManager.h"

namespace {

constexpr auto SOURCE_TYPE = "DebugManager";  // of the currency that is given here
constexpr int LEVEL_REWARD = 5;
constexpr int WATCHED = 2;

struct TestScore {
    size_t achievement;
    int score;
};
// UnlockAchievementTest compares only the first entry with the size of the list, so a new entry
// with a higher index has to go first.
constexpr TestScore TEST_SCORES[] = {{5, 5}, {0, 30}, {1, 50}, {2, 60}};  // the highest index first

void Unlock(std::string_view levelId) {
    // An id without level data is passed over in silence.
    if (const auto level = M::PP()->GetLevelData(levelId)) level->unlocked = level->unlockAnimationPlayed = true;
}

void MarkAsWon(const std::string& levelId, PlayerProfile::LevelData& level) {
    PlayerProfile& profile = *M::PP();
    Unlock(levelId);
    level.completed = true;
    level.diamond = C::MEDIUM_DIFFICULTY;
    // Levels of other types are completed too, but get no critter, stars or premium currency.
    if (const std::string type = PlayerProfile::GetLevelType(levelId);
        PlayerProfile::CheckIfSingleplayerOrMultiplayerLevel(type)) {
        level.critter = C::MEDIUM_DIFFICULTY;
        level.stars = {2, 1, 0};  // one of each metal
        profile.AddPremiumCurrency(LEVEL_REWARD, SOURCE_TYPE, Concat("LevelType", type.empty() ? "Empty" : type));
    }
    for (const TimelineType part : {TimelineType::Intro, TimelineType::Outro})
        profile.SetCutsceneAsWatched(levelId, part, WATCHED, 0);
    // Each level in turn becomes the current one, so after a run the last level marked remains,
    // unless OpenLevelAfter moves on.
    profile.SetCurrentLevel(levelId);
    if (C::IF_ENABLE_FREE_TO_PLAY) DebugManager::UnlockLevelEpisode(levelId);
}

bool IsTarget(std::string_view levelId, std::string_view target) {
    const LevelSheetData* const row = M::MM()->levelSheet->rows.Find(levelId);
    // The target may be an id or a position: 12 also matches the level whose row in the sheet has
    // levelOrder 12. A level without a row matches by id only.
    return levelId == target || (row && ParseInt(target) == row->levelOrder);
}

void OpenLevelAfter(std::string_view levelId) {
    const std::string next = PlayerProfile::GetNextLevel(levelId);
    // After the last level there may be no data for a next one; the target then stays the current
    // level.
    if (!M::PP()->GetLevelData(next)) return;
    M::PP()->SetCurrentLevel(next);
    Unlock(next);
}

}  // namespace

void DebugManager::ForceComplete() {
    // The flag is up only while the level is being completed, and is taken down even when no
    // gameplay was running.
    _forceComplete = true;
    if (MinigameTimeManagement* const gameplay = M::LM()->MainGameplay()) {
        gameplay->useVFX = false;
        gameplay->SetAsInterrupted();
        CompleteLevel();
    }
    _forceComplete = false;
}

void DebugManager::CompleteLevel() {
    LevelManager& level = *M::LM();
    MinigameTimeManagement& main = *level.MainGameplay();
    // The goal is taken from the minigame being played, or from the main one if there is none, but
    // the score goes to the main one in both cases.
    const Minigame& current = level.currGameplay ? *level.currGameplay : main;

    main.AddScore(current.Goal(), nullptr, true);
    if (main.currentSideObjective) main.currentSideObjective->Complete(true);
    if (level.levelData->HasCritter(M::PP()->GetCurrentDifficulty())) main.OnCritterClicked();
    Unlock(level.levelId);
}

void DebugManager::UnlockLevelEpisode(std::string_view levelName) {
    const std::string episode = PlayerProfile::GetEpisodeIdFromLevelName(levelName);
    // The check keeps an episode from being added twice when several of its levels are completed.
    if (!M::PP()->GetEpisodeAnimationUnlockPlayed().Contains(episode)) M::PP()->AddAnimationUnlockPlayed(episode);
}

// Levels up to and including the target are marked as won. If no level matches, the loop runs to
// the end and marks them all. The profile is saved once, after the loop.
void DebugManager::CompleteLevels(std::string_view target) {
    PlayerProfile& profile = *M::PP();
    profile.ResetCoins();
    if (!M::BM()->Initialized()) M::BM()->Init();
    for (const auto& [levelId, level] : profile.GetAllLevels()) {
        MarkAsWon(levelId, *level);
        if (!IsTarget(levelId, target)) continue;
        OpenLevelAfter(levelId);
        break;
    }
    profile.Save();
}

// Changes the selected slot in memory; this method does not save the profile.
void DebugManager::DeleteAllUpgrades() { M::PP()->GetSelectedSlot().upgrades = {}; }

void DebugManager::IncreaseCoinsByValue(int value) {
    M::PP()->AddVirtualCurrency(value, SOURCE_TYPE, "IncreaseCoinsByValue");
    M::UI()->currencyCanvas->Refresh();
}

void DebugManager::GrantInfiniteLives() {
    M::PP()->GrantInfiniteLives(1);
    M::UI()->currencyCanvas->Refresh();
}

void DebugManager::DisableAllTutorials() {
    // Tutorials are known from two places, the worksheet and the sequences placed in the
    // interface, and both have to be marked.
    for (const std::string& id : M::MM()->tutorialsSheet->rows.Keys()) M::PP()->SetSeenUITutorial(id);
    for (const auto* sequence : M::UI()->object->FindAllBelow<UITutorialSequence>(Reach::Everything))
        M::PP()->SetSeenUITutorial(sequence->GetSequeneID());
}

void DebugManager::UnlockAchievementTest() {
    const AchievementsConfig* const config = M::CFG()->achievementConfig;
    // The highest index is 5, so fewer than six achievements end the test before any of them is
    // scored.
    if (!config || config->achievements.size() <= TEST_SCORES[0].achievement) return;
    for (const auto& [index, score] : TEST_SCORES) config->achievements[index]->Score(score, true);
    Log("achievement test");
}
