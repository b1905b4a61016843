#pragma once

#include "world/stations/ItemMaker.h"

class Slider;
class SpriteRenderer;

enum class CookerState { Idle, Cooking, Done, Burned };

// The output carries an `ItemMaker`, which hands it over; the other items are only shown.
struct CookerRecipe : Recipe {
    Items ItemsOnlyShown() const;

    Ref<Item> raw;
    Items stages;  // they follow the raw item, and share the cooking time with it
    Ref<Item> burned;

    static void Describe(Class<CookerRecipe>& table);
};

// Turns one item into another over time, burns what is left too long, and then empties itself. It is started where it
// stands, or from afar by the maker of its input.
class ItemCooker : public ItemMaker {
public:
    void SetTimesFromMasterValues();

    bool IsOccupied() const { return currentSate == CookerState::Cooking || currentSate == CookerState::Burned; }

    // False while it is occupied. What is done stops burning at the tap, however far the operative has to go.
    bool AcceptTap();
    void StopCooker() { _cooking.Stop(); }
    void PutOut();  // with what is in it
    bool IsTimerRunning() const { return _cooking.IsRunning(); }
    Item* GetCookedItem() const;  // none unless it is done
    void Receive(Operative* operative, Item* input, SpriteRenderer* trigger);

    const CookerRecipe* CookerRecipeTaking(const Item* input) const;  // the first such, or none
    const CookerRecipe* CookerRecipeGiving(const Item* output) const;

    void OnActionStart(Operative* operative, Action, Action) override;
    bool PredictSuccess() const override;
    void OnActionEnd(Operative* operative) override;
    const Recipe* GetScheduledRecipe(Operative& operative) const override;

    std::vector<CookerRecipe> cookerRecipes;
    Items items;                  // that it shows, one at a time; those of its recipes below it need not be listed
    bool useTimerDisplay = true;  // its first child is a dial, whose first child is the arrow
    Ref<Slider> timeSlider;       // fills while it cooks
    bool unburnable = false;
    bool showRawItem = true;
    bool hideTriggerOnCook = false;        // the station that started it fades out meanwhile
    bool useColliderSwap = false;          // only one of the two can be tapped at a time
    bool holdOperativeForCooking = false;  // the operative waits here, and collects

    float rawTime = 3, doneTime = 6, burnedTime = 3;  // seconds; from the master values
    CookerState currentSate = CookerState::Idle;
    const CookerRecipe* currentCookerRecipe = nullptr;
    Ref<Object> triggerOfCurrentCooker;  // the station that last tried to start it

    static void Describe(Class<ItemCooker>& table);

protected:
    void OnFirstFrame() override;
    void OnDeactivated() override;

private:
    const CookerRecipe* GetCurrentCookerRecipe(const Operative& operative) const;
    void Start(const CookerRecipe* recipe, SpriteRenderer* trigger);
    void Collect();
    Item* Product() const;  // what the output's maker makes of it
    bool GoesOnTheTray() const;
    void Empty();
    void SwapColliders() const;

    Routine Cook();
    bool Offer();
    void ChangeState(CookerState state);  // and tells of it

    // ItemCooker.Display.cpp
    void PrepareDisplay();
    void SetState(CookerState state);  // the animator has a flag of each state's name
    void ShowCooking();
    void ShowRaw(float fraction);
    void ShowEmpty() const;
    void ShowItem(const Item* shown) const;
    Object* Dial() const;
    void TurnDial(float phases) const;  // 1: done, 2: burns, 3: empty again
    void ShowSlider(bool shown) const;
    void FadeTrigger(float alpha) const;
    void RingWhileDone();
    void AskForPatience() const;

    RoutineHandle _cooking;
    Ref<Operative> _cook;  // who started it; others may look in meanwhile
    Ref<SpriteRenderer> _triggerSprite;
    float _triggerAlpha = 1;
    float _doneSoundTimer = 0;
};

class FillCooker : public ItemCooker {};
