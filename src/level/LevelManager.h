#pragma once

#include <array>
#include <map>
#include <optional>

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"
#include "level/LevelStart.h"
#include "map/CurrentLevelScoreAnimationData.h"

class Actor;
class CheckoutRegister;
class CustomerTarget;
class Item;
class ItemCatalogue;
class ItemCooker;
class ItemMaker;
class Minigame;
class MinigameTimeManagement;
class Operative;
class OrderTarget;
class OrderTargetSlot;
class PathTarget;
class ProgressPoint;
class Stageable;
class Template;
class Timeline;
class TimelineSheet;
class Togglable;
struct LevelSheetData;
struct UpgradeLevelData;
struct UpgradesSheetData;
enum class OperativeRole;
template <class Key, class Value>
class OrderedMap;
namespace Root {
class Root;
}

// The running level: it sets the place up, plays the intro, the gameplay and the outro in turn, has the result recorded
// and hands back to `MainManager`. Meanwhile it is the directory of the place. Each chapter is a source file of its
// own.
class LevelManager : public Component {
public:
    enum class LevelType { MysteryLocation, Gameplay, Cutscene };
    template <class T>
    using ByName = std::map<std::string, T, std::less<>>;
    static constexpr int INVENTORY_MAX_SIZE = 7;

    // Setting up: LevelManager.SetUp.cpp

    // The loader calls these two, in this order.
    void UpdateData(const std::vector<Asset<Template>>& actors);
    void Init(const LevelSheetData& row);

    void SoftRestart(TimelineType targetTimeline);  // for developers: without loading anything

    std::string levelId;  // of the level that is played, or was last
    std::shared_ptr<const LevelSheetData> levelData;
    bool replayingLevelF2P = false;

    // From part to part: LevelManager.cpp

    // How the level is played, from `MainManager::PlayContent` on; on the map, how the last one was.
    const LevelStart& ThisRun() const { return _run; }
    void BeginRun(LevelStart start) { _run = std::move(start); }
    bool IsPassedOver(TimelineType part) const { return part < _run.targetTimelineType; }

    static LevelType GetLevelType(std::string_view levelId);
    static bool IsSheetValid(const TimelineSheet* sheet);  // it has a row
    const TimelineSheet* GetTimelineSheet(TimelineType type) const;

    void StartNextTimeline(bool afterSkip = false);  // `afterSkip`: the part that ends was skipped
    void SkipCurrentTimeline(bool startNextTimeline, bool ignoreBreaks);
    void SkipTimeline(const TimelineSheet& sheet);  // leaves the place as that script would, up to its first BREAK row
    void SkipTo(TimelineType part);                 // for developers
    void ForceOutro() { _forceOutro = true; }
    void CompleteLevel(const std::string& levelName, bool forceComplete);
    bool IsLevelCompleted();
    bool IsGameplayPartCurrent() const;  // its script may have finished already

    void Restart(bool removeHeartIfF2P);  // loads the level again
    void BackToMainMenu();                // leads to the map; in free-to-play it costs a life before a win
    bool CanBeLeftForNothing() const { return winIsSaved || _run.cutsceneOnJournal; }
    const char* MessageOnLeavingForNothing() const;
    void ForceTimelineFinish();  // for every change of content

    Ref<Timeline> currentTimeline;
    TimelineType previousTimelineType = TimelineType::None;  // the part that ended last
    bool gameplayStarted = false;
    bool winIsSaved = false;  // from then on, leaving the level costs nothing
    bool themeChanged = false;
    bool boosterWasUsed = false;
    bool storyBubble = false;  // one is being shown

    std::array<bool, 5> coinsEarned = {};  // what was newly earned: stars 1 to 3, critter, side objective
    static inline CurrentLevelScoreAnimationData currentLevelScoreAnimationData;

    // Gameplays and pauses: LevelManager.Gameplay.cpp

    Ref<MinigameTimeManagement> MainGameplay();  // none outside a level
    bool IsMainGameplayCurrent() const;          // no minigame is nested in it
    void NestGameplay(Minigame* nested);         // starts it, and makes it current
    void InterruptMinigame();                    // ends a nested one as if the player had closed it
    void ClearCurrentGameplay();

    void Pause();  // the current gameplay and the timelines, while a station's minigame runs
    void Resume();
    void PauseGame(bool unpause);  // game time and taps, for popups

    Ref<Minigame> currGameplay;  // what the player is at: the place itself, or a minigame in front of it
    bool minigameIsActive = false;

    // The directory: LevelManager.Registries.cpp. What is gone reads as nothing.

    void Clear();  // ends the run: its timelines, the actors that it spawned and its score

    Operative* GetOperativeByRole(OperativeRole role) const;
    Operative* GetMainOperative() const;
    bool IsOperativeActor(const Actor& actor) const;
    CheckoutRegister* GetCheckoutRegister();  // that of the level's location; may be none

    void ActorNamesValidate(Actor* actor);  // from now on it is updated; of two with one name, only the first
    std::vector<Ref<Actor>> GetActors() const;

    Item* GetOrderItem(std::string_view groupName) const;  // a draw; none when the level does not offer the item
    std::string GetCustomerName(std::string_view groupName) const;
    int GetPointsForItem(std::string_view itemName) const;
    std::vector<Ref<ItemMaker>> GetItemMakersForItem(const Item* item) const;
    std::vector<Ref<ItemCooker>> GetItemCookersForItem(const Item* item) const;

    void ResetTogglables();        // as a script finds them
    void FindLeftoverCustomers();  // of the current timeline, with their followers
    void DeleteLeftoverCustomers();

    Ref<Root::Root> root;
    Ref<Object> customersParent;
    Ref<CustomerTarget> globalSpawn, globalDespawn, globalForceDespawn;
    std::vector<Ref<OrderTarget>> orderTargets;  // also those that the level has switched off
    std::vector<Ref<OrderTargetSlot>> orderTargetSlotsOnScene;
    std::vector<Ref<PathTarget>> pathTargets;
    std::vector<Ref<ProgressPoint>> progressPoints;
    std::vector<Ref<ItemMaker>> itemMakers;
    std::vector<Ref<ItemCooker>> itemCookers;
    std::shared_ptr<ItemCatalogue> itemCatalogue;
    ByName<Ref<Item>> availableItems;  // those that the Orders worksheet leaves in
    std::vector<std::string> newItems;
    ByName<Ref<Togglable>> togglableObjects;
    std::vector<Ref<Stageable>> stageables;
    ByName<Asset<Template>> actorPrefabs;

    // Scripts and guests fill these.
    std::array<Ref<Operative>, 4> operatives;
    ByName<Ref<Object>> spawnedActors;
    std::vector<Ref<Object>> customersGoingToDespawn, leftoverCustomers;
    std::optional<bool> showTutorial;  // the player's answer in this level, once it is given

    // Upgrades: LevelManager.Upgrades.cpp

    void ApplyUpgrades(const OrderedMap<std::string, int>& upgrades);  // unique id to level, from 0

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnQuit() override;

private:
    TimelineType NextPart() const;  // `None` ends the level
    void SetNextPart(TimelineType part) { _currentTimelineType = part; }

    void SelectFirstTimeline();
    void StartLevel();
    void UnlockInProfile() const;
    void InitMainGameplay();
    void InitOrderTargets();
    void DisableCheckoutLine(OrderTarget& line);
    void InitStations();
    void FindGlobalPoints();
    void InitKitchen();

    void TidyUp();
    void StartIntro();
    void StartGameplay();
    void StartOutro(bool afterSkip);
    void EndGameplay(bool skipped);
    void ShowResult();
    void OnLevelCompleted();
    void OnLevelFailed();
    Timeline* AddTimeline(TimelineType part, const TimelineSheet& sheet);
    Routine StartCurrentTimeline(float delay);
    Routine StartCurrentTimelineWithDelay(float delay);
    Routine FinishLevel();
    void ShowCutsceneMenu(TimelineType type);
    bool HasObjective() const;
    void LoseLife() const;

    void RegisterProps();
    void RegisterItems();

    void BeforeUpgradesSetup() const;
    void ApplyUpgrade(const UpgradesSheetData& offer, const UpgradeLevelData& effects, int level) const;
    void ShowVisualUpgrades(std::string_view uniqueId, int level) const;

    LevelStart _run;
    TimelineType _currentTimelineType = TimelineType::None;  // while a part plays, this already names the next

    Ref<MinigameTimeManagement> _mainGameplay;
    Ref<CheckoutRegister> _checkoutRegister;
    std::vector<Ref<Actor>> _allActors;
    ByName<Ref<Item>> _allItems;
    RoutineHandle _nextStep;  // what waits between two parts
    bool _previousWasSkipped = false;
    bool _forceOutro = false;
};
