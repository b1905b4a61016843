#pragma once

#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "data/OrderedMap.h"

class Routine;
struct ChapterSheetData;
struct Duration;
struct EpisodeData;
struct SeasonData;
struct UpgradeData;
struct UpgradesSheetData;
enum class DailyTaskDifficulty;
enum class TimelineType;

// Up to four players' progress, and the rules by which it grows. Reached as `M::PP()`, once the main sheets are read.
// Operations work on the selected slot, and save only where they say so; the static ones know no slot. Asking for an
// id that nobody knows gives none, 0, false or empty text.
class PlayerProfile {
public:
    class Slot;       // data/profile/Slot.h
    class LevelData;  // data/profile/LevelData.h

    using Ids = std::vector<std::string>;
    using IdSet = OrderedSet<std::string>;
    using Counts = OrderedMap<std::string, int>;
    using Levels = OrderedMap<std::string, std::shared_ptr<LevelData>>;
    using ResultFlags = std::array<bool, 5>;  // star 1, star 2, star 3, critter, side objective

    // A slot's own set, which shows later changes, or a copy of a part of it.
    class IdSelection {
    public:
        using value_type = std::string;

        static IdSelection Live(const IdSet& ids) { return {&ids, {}}; }
        static IdSelection Copy(IdSet ids) { return {nullptr, std::move(ids)}; }

        bool Contains(std::string_view id) const { return Set().Contains(id); }
        size_t size() const { return Set().size(); }
        bool empty() const { return Set().empty(); }
        IdSet::const_iterator begin() const { return Set().begin(); }
        IdSet::const_iterator end() const { return Set().end(); }

    private:
        IdSelection(const IdSet* live, IdSet copy) : _live(live), _copy(std::move(copy)) {}
        const IdSet& Set() const { return _live ? *_live : _copy; }

        const IdSet* _live;
        IdSet _copy;
    };

    static constexpr int MAX_SLOTS = 4;

    PlayerProfile();  // reads the stored slots; `SelectStoredSlot` comes next
    ~PlayerProfile();

    // Slots and saving: PlayerProfile.Slots.cpp

    // The players whose games the start could not read; an empty name for one that is not known any more.
    const Ids& GetLostPlayers() const { return _lostPlayers; }

    // Writes every slot and flushes the store. With `cleanFirst`, slots that no longer exist are removed from it.
    void Save(bool cleanFirst = false);
    void ForcedSave(bool cleanFirst = false) { Save(cleanFirst); }

    // Saves once, at the end, however often the changes ask for it: the store gets all of them or none.
    void SaveAsOne(const std::function<void()>& changes);

    void InitSlots();                     // leaves one fresh slot without a name
    void ResetAll();                      // the same; saves and selects it
    void AddSlot(std::string_view name);  // while there is room; neither selects nor saves
    void DeleteSlot(int slotIndex);       // saves; the selected player stays selected, unless deleted
    void SelectSlot(int slotIndex);       // reads it anew from the store, so its unsaved changes are dropped
    void SelectLastSlot();
    void SelectStoredSlot();  // the one that was selected at the last save, or else the first
    void ClearAfterChangeSlot();

    Slot& GetSelectedSlot() { return *_slots[_selectedSlot]; }
    const Slot& GetSelectedSlot() const { return *_slots[_selectedSlot]; }
    int GetSelectedSlotIndex() const { return _selectedSlot; }
    std::string GetCurrentName() const;
    void SetCurrentName(std::string_view name);
    bool IsNameless() const;  // nobody has named the selected slot yet
    std::vector<std::string> GetSlotsNames() const;
    int GetSlotsCount() const { return _slots.size(); }
    bool AvailableSlots() const { return GetSlotsCount() < MAX_SLOTS; }

    bool IsFirstLaunch() const { return _firstLaunch; }
    void NotFirstLaunch() { _firstLaunch = false; }

    // Results and moving on: PlayerProfile.Results.cpp

    ResultFlags HandleScore(std::string levelId);                 // pays the main gameplay out; before `CompleteLevel`
    bool TrySetStar(std::string_view levelId, int starIndex);     // true when the star was set or raised
    void CompleteLevel(std::string levelId, bool forceComplete);  // saves
    void HandleHintAutoDisable(std::string_view levelId, bool firstComplete);

    std::string GetNextLevel() const;  // the one to play next: the current level of the gameplay type
    std::string GetCurrentSingleplayerLevel() const;
    std::string GetCurrentMultiplayerLevel() const;
    void SetCurrentLevel(std::string_view levelId);  // and unlocks it
    std::string GetLastPlayedLevel() const;
    void SetLastPlayedLevel(std::string_view levelId);  // a later level than the current one becomes current

    struct LocationTransition {
        std::string from, to;  // level ids
    };
    const LocationTransition& GetLocationTransition() const { return _locationTransition; }
    void ResetLocationTransition() { _locationTransition = {}; }

    bool IsLevelUnlocked(std::string_view levelId) const;
    bool IsLevelCompleted(std::string_view levelId) const;
    static int GetDifficultyFromStars(const LevelData* level);  // the number of stars held

    // A player's settings: PlayerProfile.Settings.cpp

    bool GetCurrentShowHints() const;
    void SetCurrentShowHints(bool show);  // saves
    bool GetCurrentShowNotifications() const;
    void SetCurrentShowNotifications(bool show);  // saves
    bool GetCurrentPlayMusic() const;
    void SetCurrentPlayMusic(bool play);  // saves
    bool GetCurrentPlaySound() const;
    void SetCurrentPlaySound(bool play);  // saves
    int GetCurrentDifficulty() const;     // 0 easy, 1 medium, 2 hard, 3 replayable
    void SetCurrentDifficulty(int difficulty);
    std::optional<bool> GetCurrentShowTutorial() const;  // none until the question was answered in this run
    void SetCurrentShowTutorial(bool show);

    const Ids& GetSeenUITutorials() const;
    void SetSeenUITutorial(std::string_view tutorialId);  // saves when it is new
    const Ids& GetVisitedOperativeTargetNames() const;
    void VisitOperativeTarget(std::string_view stationName);

    // Level ids ("3_7", "3_7a"), location names ("location_name_3") and lists of levels: PlayerProfile.Levels.cpp

    static bool IsLevelAdditional(std::string_view levelId);
    static std::string GetAdditionalLevelLetter(std::string_view levelId);  // the last character, whatever it is
    static std::string GetLevelLetter(std::string_view levelId);
    static int LevelNameToInt(std::string_view levelId);  // of an id without a letter
    static int GetLocationFromLevelName(std::string_view levelId);
    static std::string GetLocationNameFromLocationNumber(int location);
    static std::string GetLocationNameFromLevelName(std::string_view levelId);
    static int GetLocationNumberFromName(std::string_view locationName);
    static std::string GetLocationTwoDigitNumberFromName(std::string_view locationName);
    static std::string GetLevelType(std::string_view levelId);  // "TM", "MP", "ML", "CS", …
    static bool CheckIfSingleplayerOrMultiplayerLevel(std::string_view levelType);

    static std::string GetDefaultLevelName();  // these three: of the gameplay type
    static std::string GetDefaultLevelIndex();
    static int GetStartLevelNumber();

    // Numbers count from 1 in sheet order and pass over the "0_" cutscenes; -1: the id has none.
    static int GetLevelNumber(std::string_view levelId, bool countOnlySameType = false);
    static int GetMultiplayerLevelNumber(std::string_view levelId);
    static std::string GetLevelByNumber(int number);
    static std::string GetLevelMultiplayerByNumber(int number);
    static std::string GetLevelByOrder(int order);

    // Among the rows of the gameplay type, cutscenes included. An unknown id stands just before the first.
    static std::string GetOffsetLevel(std::string_view levelId, int offset);
    static std::string GetNextLevel(std::string_view levelId) { return GetOffsetLevel(levelId, 1); }
    static std::string GetPreviousLevel(std::string_view levelId) { return GetOffsetLevel(levelId, -1); }

    std::shared_ptr<LevelData> GetLevelData(std::string_view levelId) const;
    const Levels& GetAllLevels() const;
    Levels GetSingleplayerLevels() const;
    Levels GetMultiplayerLevels() const;
    Levels GetLevels() const;  // of the gameplay type
    std::string GetLastLevel() const;
    std::string GetSingleplayerLastLevel() const { return GetLastLevel(); }

    static bool IsIntroEnabled();
    static Routine GameIntroHasAnyContent(std::function<void(bool)> result);
    static Routine GameOutroHasAnyContent(std::function<void(bool)> result, bool checkOnlyIntroSheet);

    // Episodes, locations, seasons and cutscenes: PlayerProfile.Episodes.cpp

    static Ids GetEpisodeLevels(std::string_view episodeId);
    static Ids GetEpisodeLocations(std::string_view episodeId);
    static Ids GetEpisodesOnLocation(std::string_view locationName);  // one entry for each chapter there
    static std::string GetEpisodeIdFromLevelName(std::string_view levelId);
    static std::string GetLocationNameByEpisodeID(std::string_view episodeId);
    static std::string GetLastEpisodeLevel(std::string_view episodeId);
    static bool IsEpisodeContainsLocation(std::string_view episodeId, std::string_view locationName);
    static bool IsEpisodeContainsLevel(std::string_view episodeId, std::string_view levelId);
    static bool IsLevelML(std::string_view levelId);
    bool ChapterCointainsMultiplayerLevel(const ChapterSheetData& chapter) const;
    static int GetEpisodeNumberFromName(std::string_view episodeId);
    static int GetSeasonNumberFromName(std::string_view seasonId);

    struct Crowns {  // a crown is a level's side objective
        int max = 0, held = 0;
    };
    Crowns GetCrownsCountForEpisode(std::string_view episodeId) const;
    bool isEpisodeUnlocked(std::string_view episodeId) const;                     // any of its levels is
    bool IsEpisodeFullyUnlocked(std::string_view episodeId) const;                // its last level is completed
    bool isEpisodeCompleted(std::string_view episodeId) const;                    // all its crowns are held
    std::string GetLastLevelUnlockedOnEpisode(std::string_view episodeId) const;  // or else its first
    std::string GetLastUnlockedEpisodeName() const;
    std::string GetLastUnlockedEpisodeOnLocation(std::string_view locationName) const;
    std::string GetEarliestUnfinishedEpisodeOnLocation(std::string_view locationName) const;
    bool NextEpisodeAvaliable();

    Ids GetLevelsOnLocation(std::string_view locationName) const;
    std::string GetLastLevelUnlockedOnLocation(std::string_view locationName) const;
    void DiscoverLocation(std::string_view locationName);  // saves
    bool IsLocationDiscovered(std::string_view locationName) const;
    void SetUnlockAnimationPlayed(std::string_view levelId);

    std::string GetCurrentSeason();  // an empty one becomes the first
    void SetCurrentSeason(std::string_view seasonId);
    std::string GetCurrentEpisodeName();  // in free-to-play an empty one becomes the first
    void SetCurrentEpisode(std::string_view episodeId);
    void EnterEpisodeOf(std::string_view levelId);  // and its season
    std::string GetLastUnlockedSeason() const;
    static const SeasonData* GetSeasonData(std::string_view seasonId);
    static bool SeasonContainsEpisode(std::string_view seasonId, std::string_view episodeId);
    static const EpisodeData* GetEpisodeData(std::string_view episodeId);
    const EpisodeData* GetNextEpisodeData();  // these three count on from one season to the next
    const EpisodeData* GetPreviousEpisodeData();
    static std::string GetOffsetEpisode(std::string_view episodeId, int offset);

    void AddRewardedEpisode(std::string_view episodeId);
    const IdSet& GetRewardedEpisode() const;
    bool IsEpisodeAlreadyRewarded(std::string_view episodeId) const;
    void AddRewardedEpisodeCrown(std::string_view episodeId);
    const IdSet& GetRewardedEpisodeCrowns() const;
    void AddRewardedEpisodeUpgrades(std::string_view episodeId);
    const IdSet& GetRewardedEpisodeUpgrades() const;
    void AddRewardedLocation(std::string_view locationName);
    const IdSet& GetRewardedLocations() const;
    void AddAnimationUnlockPlayed(std::string_view episodeId);
    const IdSet& GetEpisodeAnimationUnlockPlayed() const;
    void SetEpisodeDownloaded(std::string_view episodeId);  // saves
    bool IsEpisodeDownloaded(std::string_view episodeId);

    // `state` only rises: 0 not seen, 1 skipped, 2 watched to the end. Saves.
    void SetCutsceneAsWatched(std::string levelId, TimelineType timeline, int state, int lastStepNumber);
    std::optional<int> GetWatchedState(std::string_view levelId, TimelineType timeline);  // none: it has no such scene

    // Currencies, lives, adverts and boosters: PlayerProfile.Wallet.cpp

    // These four raise their event, then change the balance, then save, with whatever the event's subscribers changed.
    // Whoever spends has looked at the balance.
    void AddVirtualCurrency(int amount, const std::string& sourceType, const std::string& source);
    void AddPremiumCurrency(int amount, const std::string& sourceType, const std::string& source);
    void SpendVirtualCurrency(int amount, const std::string& targetType, const std::string& target);
    void SpendPremiumCurrency(int amount, const std::string& targetType, const std::string& target);
    int GetVirtualCurrency() const;
    int GetPremiumCurrency() const;
    void ResetCoins();  // the premium currency; saves

    int GetLifes() const;
    void RemoveLife();  // saves, unless no life can be lost: in premium, and during infinite lives
    void AddLifes(int count);
    void RetrieveLives(int count) { AddLifes(count); }
    std::string GetLiveRetrieveTimestamp() const;
    void SetLiveRetrieveTimestamp(std::string_view dateText);

    void GrantInfiniteLives(int minutes);  // from now on, after what is left of an earlier grant; saves
    bool HasInfiniteLifes() const;
    void SetInfiniteLivesTrigger(bool infinite);  // saves
    std::string GetCurrentInfiniteLivesTimestamp() const;
    void AddCurrentInfiniteLivesTimestamp(int minutes);
    std::string GetLastInfiniteLifesTimestamp() const;
    void SetLastInfiniteLivesTiestamp(std::string_view dateText);
    Duration GetInfiniteLivesTimeLeft() const;

    int GetCurrentRewardIndex() const;
    void NextCurrentRewardIndex();
    void ResetCurrentRewardIndex();
    std::string GetLastDailyRewardTimestamp() const;
    void SetLastDailyRewardTimestamp(std::string_view dateText);  // saves
    bool IsDailyRewardWaiting() const;                            // today's has not been taken yet
    void SetDailyRewardWaiting(bool waiting);
    bool IsReturnRewardWaiting() const;  // the present for coming back was given, and not shown yet
    void SetReturnRewardWaiting(bool waiting);
    bool IsNewPlayerDailyRewardAlreadyTaken() const;
    void SetNewPlayerDailyRewardTaken(bool taken);
    int GetLivesAdsToday() const;
    void AddLivesAdToday();
    int GetDoubleCoinsAdsToday() const;
    void AddDoubleCoinsAdToday();
    void ResetAdsValues();

    const Counts& GetBoosters() const;
    int GetBoosterCount(std::string_view boosterId) const;
    void AddBooster(std::string_view boosterId, int count);
    void RemoveBooster(std::string_view boosterId);
    void AddCurrentBooster(std::string_view boosterId, int count);  // for one that has no entry yet
    bool AnyBoosterUnlocked(std::string_view levelType) const;      // empty: of any type

    // Daily tasks, achievements and collectibles: PlayerProfile.Meta.cpp

    struct DailyTasks {
        const Ids& ids;  // the slot's own
        std::vector<DailyTaskDifficulty> difficulties;
        int currentIndex = 0, currentProgress = 0;
    };
    std::optional<DailyTasks> GetDailyTasks() const;  // none unless a day's three are saved
    void SetNewDailyTasks(const Ids& ids, const std::vector<DailyTaskDifficulty>& difficulties);
    void ChangeDailyTask(int position, std::string_view taskId);
    std::string GetCurrentDailyTaskId() const;
    DailyTaskDifficulty GetCurrentDailyTaskDifficulty() const;
    void IncrementDailyTaskIndex();
    void SetDailyTaskProgress(int progress);
    bool IsAllCompletedRewardTaken() const;
    void SetAllCompletedRewardTaken(bool taken);
    bool IsDailyTaskChanged() const;
    void SetCurrentDailyTaskChanged(bool changed);

    static bool IsStoryAchievement(std::string_view type);
    const Counts& GetAchievements() const;
    void AddAchievementScore(std::string_view type, int score);
    void SetAchievementScore(std::string_view type, int score);
    void UnlockAchievement(std::string_view type);  // saves
    void OnAchievementSeen(std::string_view type);  // saves
    // Both show later changes when the story's are included; without these they are copies.
    IdSelection GetUnlockedAchievements(bool includeStory) const;
    IdSelection GetSeenAchievements(bool includeStory) const;
    int GetStageRewardTakenOfAchievement(std::string_view type) const;  // the last stage claimed; -1: none
    void IncreaseStageRewardTakenOfAchievement(std::string_view type);

    const IdSet& GetPurchasedCollectibles() const;
    void PurchaseCollectible(std::string_view name);  // saves
    static constexpr int NO_COLLECTIBLE_FOR_SALE = 999;
    int GetCheapestCollectiblePrice() const;
    void SetCheapestCollectiblePrice(int price, Counts pricesByLevel);  // and what winning a level adds; saves

    // Upgrades, by the unique id of their offer; levels count from 0: PlayerProfile.Upgrades.cpp

    const Counts& GetBoughtUpgrades() const;
    void BuyUpgrade(std::string_view uniqueId);  // its next level
    // Forgets those without a row in the worksheet. No level start calls it: a damaged worksheet would cost them all.
    void ValidateUpgrades();
    bool UnlockingUpgradeBought(std::string_view objectName, std::string_view levelId) const;  // or none is needed
    static const UpgradeData* GetUpgradeData(std::string_view uniqueId);
    static Counts GetUpgradesForPremium();  // every offer at its highest level

    static bool UpgradeContainsEpisodeIDAsUnlockTrigger(std::string_view episodeId, const UpgradesSheetData& offer);
    int GetMaxUpgradeStarForCurrentEpisode(std::string_view uniqueId);
    static int GetMaxUpgradeStarsForEpisode(std::string_view episodeId, std::string_view locationName);

private:
    bool ReadSlot(int slotIndex);  // false when nothing of it could be read
    bool MayWriteSlots();

    void RecordStars(const std::string& levelId, ResultFlags& earned);
    void RecordCritter(const std::string& levelId, LevelData& level, ResultFlags& earned);
    void RecordSideObjective(const std::string& levelId, LevelData& level, ResultFlags& earned);
    void PayReward(int amount, std::string_view reason, std::string_view levelId);
    void MoveOnFrom(const std::string& levelId);
    void AdvanceTo(std::string_view levelId);

    std::vector<std::unique_ptr<Slot>> _slots;  // never empty
    int _selectedSlot = 0;
    Ids _lostPlayers;
    bool _firstLaunch = true;
    bool _holdsSavesBack = false;
    bool _toldOfMissingLevels = false;
    LocationTransition _locationTransition;
};
