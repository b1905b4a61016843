#pragma once

#include <vector>

#include "world/items/Item.h"
#include "world/stations/Mechanics.h"

class Customer;
class ItemCooker;
class MinigameLauncher;
class OperativeTarget;
class Stocker;

struct Recipe {
    Ref<Item> input;  // none: it needs nothing
    Ref<Item> output;

    static void Describe(Class<Recipe>& table);
};

// Turns what an operative brings into something else: hands out an item, adds to a dish in the making, starts a
// cooker, fills a stock or sends a dish to a guest. It plans when the work starts, and acts when it ends.
class ItemMaker : public Mechanics {
public:
    void OnActionStart(Operative* operative, Action, Action) override;
    bool PredictSuccess() const override { return !_makerActions.empty(); }
    void OnActionEnd(Operative* operative) override;

    // Plans all recipes that the operative has the input for or, given an item, only that pair.
    void SetActions(Operative* operative, Item* input = nullptr, Item* output = nullptr);

    // For predictions: the recipe that a job lined up now will follow; its input is reserved.
    virtual const Recipe* GetScheduledRecipe(Operative& operative) const;
    static Item* GetOutputOfItem(Item* item);  // the end of its chain of makers

    const Recipe* RecipeTaking(const Item* input) const;  // the first such, or none
    const Recipe* RecipeGiving(const Item* output) const;
    Stocker* GetStocker() const;  // these three lie on the same object, if anywhere
    OperativeTarget* GetStation() const;
    Item* GetItem() const;
    static ItemCooker* GetTargetCooker(const Item* input);  // the level's first that takes it, or none
    Stocker* StockerFilledBy(const Item& output) const;     // none when the output is handed out, not stocked

    void SetItemMakerAsMinigameRestock() { minigameIncrementValue = 0; }

    std::vector<Recipe> recipes;         // in order of preference
    bool getLastOutputOfOutput = false;  // a prediction of this item shows what its one recipe makes of it

    int minigameIncrementValue = 0;  // the stars of the last restocking minigame

    static void Describe(Class<ItemMaker>& table);

protected:
    bool OperativeHasInputItem(const Operative& operative, const Item* item) const;
    static bool HasRoomFor(const Operative& operative, const Item* input);

    template <class R>
    static const R* FindRecipe(const std::vector<R>& list, Ref<Item> Recipe::*side, const Item* item) {
        const auto found = std::ranges::find_if(list, [&](const Recipe& recipe) { return recipe.*side == item; });
        return found == list.end() ? nullptr : &*found;
    }

    Ref<Operative> _operative;  // who works here, or did last

private:
    struct Step;
    struct Rule;
    using Deed = void (ItemMaker::*)(const Step&);

    // One planned action, with what it concerns.
    struct Step {
        Ref<Item> input, output;
        Ref<ItemCooker> cooker;  // that takes the output
        Ref<Stocker> stocker;    // that the output fills
        bool hasRoom = true;     // on the tray
        bool isWanted = false;   // some guest waits for the output
        Deed deed = nullptr;
    };

    std::vector<Recipe> GetCurrentRecipes(const Operative& operative) const;
    Step GetActionForItems(Item* input, Item* output) const;  // without a deed: nothing is to be done
    static Customer* GetTargetCustomer(const Item* item);     // the first who waits for one that is not on its way
    static const Rule& RuleFor(const Step& step);
    bool IsStockerInCompound() const;  // its stock is taken when the dish is finished
    MinigameLauncher* RestockMinigame() const;
    void PerformMakerActions();

    // ItemMaker.Actions.cpp
    void StartCooker(const Step& step);
    void RestockStocker(const Step& step);
    void StartCompound(const Step& step);
    void AddCompound(const Step& step);
    void FinishCompound(const Step& step);
    void AddItemToInventory(const Step& step);
    void SendAutoServeItem(const Step& step);
    void WarnOfFullTray() const;
    void AddOwnIngredient(Item* output, bool closeAfterCombine);
    Routine SpawnRestockerFlyingItems(Ref<Stocker> stocker, Ref<Item> item, int count);

    std::vector<Step> _makerActions;
};
