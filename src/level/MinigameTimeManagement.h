#pragma once

#include "level/BonusType.h"
#include "level/Minigame.h"

class Critter;
class Customer;
class OrderTarget;
class SideObjective;
struct LevelSheetData;
enum class InteractionType;

// The level's own gameplay. It moves every actor, and keeps the score, the stars, the critter and the side objective.
// Each chapter is a source file of its own.
class MinigameTimeManagement : public Minigame {
public:
    // Places among the five flags of `LevelManager::coinsEarned`; the stars come first.
    static constexpr int CRITTER_DIAMOND_INDEX = 3, SIDE_OBJECTIVE_DIAMOND_INDEX = 4;

    // Start, end and verdict: MinigameTimeManagement.cpp

    void Init() override;  // when the level is set up; it is not nested, and starts with the gameplay's script
    void OnStart() override;
    void OnUpdate(float deltaTime) override;
    void Pause() override;
    void Resume() override;
    void OnMinigameFinish(bool wasInterrupted) override;
    void Finish(bool wasInterrupted) override;  // interrupted: the script was skipped
    void Clear() override;
    float GetGameplayEndDelay() const override;
    void RefreshView() override;
    SelectableObject* FirstFocus(int playerIndex) const override;  // the one that the place names, if it does
    void OnCameraStop();                                           // from then on the place names the first focus

    // On the difficulty that is played; always true in the premium edition.
    bool HasCritter() const;
    bool HasObjectiveOnDifficulty() const;
    int GetObjectiveUnlockDificultyLevel() const;  // the first difficulty with a side objective; -1: none

    bool IsCritterSuccess() const { return HasCritter() && critterFound; }
    bool CanBuyMoreTime() const { return HasCritter() && !critterFound; }
    bool IsObjectiveSuccess() const;
    bool IsSuccess() const;  // whether all that the difficulty asks besides the score is done

    int currentDifficulty = 0;
    Ref<SideObjective> currentSideObjective;
    bool cameraStop = false;
    bool useVFX = true;  // coins, stars and labels fly, and the end of the gameplay waits for them

    // Score, stars and bonuses: MinigameTimeManagement.Score.cpp

    void AddScore(int points, Object* scoreSource, bool showLabel);
    void AddScore(Customer& customer);
    static int GetCustomerValue(const Customer& customer);
    void EarnBonus(BonusType type, std::string_view message, int points, int seriesSize, Object* bonusSource);

    void CheckInteractionSeries(InteractionType type);  // an interaction starts; another type begins a new series
    void CheckSeriesBonus(InteractionType type);        // it is completed
    void SetCleaningFlag() { _anythingWasCleaned = true; }

    // The critter: MinigameTimeManagement.Critter.cpp

    // The hiding places that take part, by the names of their objects.
    void CritterSetup(const std::vector<std::string>& names, bool instantShow, bool dontHide);
    void SetCritterShowBlocker();  // one of them becomes current, and comes out only by an instant show
    void OnCritterClicked();

    std::vector<Ref<Critter>> enabledCritters;
    bool critterFound = false;

protected:
    void HandleNestedGameplayFinish() override;

private:
    static const LevelSheetData& LevelRow();
    void OfferTappable(const auto& components);
    void ShowNewItems() const;
    static void EndAllWork();

    void SetupStarTresholds();
    void CheckStars();
    void ReachStar();
    void CheckLevelEndBonuses();
    static bool SpoilsAllClean(const OrderTarget* place);
    void PayMinigame(const Minigame& played);

    void CritterInit();
    void CritterUpdate();
    void PickCritter();
    void HideCritter(bool animate);

    std::vector<Ref<SelectableObject>> _firstFocuses;  // by player; none before the camera has stopped

    InteractionType _seriesType{};
    int _seriesCounter = 0;
    bool _anythingWasCleaned = false;

    std::vector<Ref<Critter>> _critters;  // all of the scene
    Ref<Critter> _currentCritter;
    float _critterTimer = 0;  // seconds since it last showed or hid
    bool _instantShow = false, _dontHide = false;
};
