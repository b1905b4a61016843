#pragma once

#include "core/C.Constants.h"
#include "data/profile/LevelData.h"
#include "data/profile/PlayerProfile.h"

// One player's whole progress. A live record: whoever changes a field of it saves the profile afterwards.
// A new field needs a line in the table of keys in Slot.cpp.
class PlayerProfile::Slot {
public:
    static constexpr const char* BLANK_NAME = C::DEFAULT_PLAYER_NAME;  // of a slot that nobody has named yet
    static constexpr const char* DEFAULT_LEVEL = "1_1";
    static constexpr const char* DEFAULT_MULTIPLAYER_LEVEL = "1_13";
    static constexpr int DEFAULT_DIFFICULTY = 1;
    // In the store until they have been told, a line each.
    static constexpr const char* LOST_PLAYERS_KEY = "LostPlayers";

    explicit Slot(std::string_view playerName = BLANK_NAME);  // fresh, with a record for each playable level
    Slot(const Slot&) = delete;                               // a copy would share its level records

    void AddNewLevelToSave(std::string_view levelId);  // unless it is a cutscene, or lettered in premium

    // Gives every level, achievement and booster of the game its entry. Those that the game does not know, or not at
    // present, keep theirs.
    void FitToContent();

    // Since it was fitted, or read without a worksheet, the Levels worksheet has been fetched again. Only then may a
    // save fit it anew: somebody may be going through its levels.
    bool HasOutdatedLevels() const;

    static bool IsLevelAdditional(std::string_view levelId) { return PlayerProfile::IsLevelAdditional(levelId); }
    static std::string GetDefaultSingleplayerLevelName() { return DEFAULT_LEVEL; }
    static std::string GetDefaultMultiplayerLevelName() { return DEFAULT_MULTIPLAYER_LEVEL; }

    enum class Reading {
        Whole,       // all of the text is in the slot now; so also for an empty text
        Partial,     // the next save will not hold everything that the text does
        Unreadable,  // no JSON object: the slot keeps its values
    };
    Reading Decode(std::string_view text);
    std::string Encode() const { return TranslateToJSON(); }
    std::string TranslateToJSON() const;
    void WriteMembers(JSONSerializationMethods& writer) const;
    Levels LevelsToSave() const;

    std::string name;
    bool showHints = true, showNotifications = true, playMusic = true, playSound = true;
    int difficulty = DEFAULT_DIFFICULTY;
    Ids visitedOperativeTargets, seenUITutorials;

    Levels levels;            // in the order of the Levels worksheet
    Levels levelsWithoutRow;  // out of play for as long as that lacks them, and saved after the others
    std::string currentLevel, currentMultiLevel, lastPlayedLevel;
    std::string currentEpisode, currentSeason;
    IdSet discoveredLocations, rewardedLocations;
    IdSet rewardedEpisodes, rewardedEpisodeUpgrades, rewardedEpisodeCrowns;
    IdSet unlockEpisodeAnimationPlayed, downloadedEpisodes;
    int introIsWatched = 0, outroIsWatched = 0;  // 0 not seen, 1 skipped, 2 watched to the end

    int coins = 0;  // the premium currency
    int gold = 0;   // the common currency
    Counts boosters;
    Counts upgrades;  // the highest level bought, from 0

    int lives = 0;
    std::string lastLiveTimestamp;  // lives come back from this date on
    bool infiniteLives = false;
    std::string lastInfiniteLivesTiestamp;      // when the period was last started or extended
    std::string currentInfiniteLivesTimestamp;  // its length from then on

    std::string lastDailyRewardTimestamp;
    int currentRewardIndex = 0;
    bool dailyRewardWaiting = false, returnRewardWaiting = false;
    bool newPlayerDailyRewardTaken = false;
    int livesAdsToday = 0, doubleCoinsAdsToday = 0;

    Ids dailyTasks;
    std::vector<int> dailyTasksDifficulties;
    int currentDailyTaskIndex = 0, currentDailyTaskProgress = 0;
    bool currentDailyTaskChanged = false, allCompletedRewardTaken = false;

    Counts achievements;                   // progress
    Counts achievementsStageRewardsTaken;  // the last stage claimed; -1: none
    IdSet seenAchievements, unlockedAchievements;
    IdSet purchasedCollectibles;
    int cheapestCollectiblePrice = 0;
    Counts collectiblePricesByLevel;  // the cheapest of those that wait for this level
    std::vector<int> trophies;        // only carried from save to save

    // Not saved.
    bool showTutorial = false, showTutorialAnswered = false;
    std::string lastSingleplayerLevelName;

private:
    void FitLevelsToSheet();
    void FitAchievementsToConfig();
};
