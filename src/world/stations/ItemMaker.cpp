/*
 * Plans what an operative can do at a station, and picks the deed for it from a table of rules.
 * SetActions runs when the work starts: it selects the recipes, turns them into Steps and keeps
 * those with a deed in `_makerActions`. PredictSuccess reads that plan and OnActionEnd carries it
 * out, after a minigame where there is one, so the start has to come before both. `_operative` is
 * remembered in between, for the deeds to work on. The scheduling queries at the end look ahead
 * along the recipes and leave the plan alone.
 */
#include "world/stations/ItemMaker.h"

#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "level/LevelManager.h"
#include "minigames/MinigameLauncher.h"
#include "world/customers/Customer.h"
#include "world/operatives/Operative.h"
#include "world/orders/Order.h"
#include "world/orders/OrderManager.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/OperativeTarget.h"
#include "world/stations/Stocker.h"

template class Registered<ItemMaker>;

void Recipe::Describe(Class<Recipe>& table) {
    table.Field<&Recipe::input>();
    table.Field<&Recipe::output>();
}

void ItemMaker::Describe(Class<ItemMaker>& table) {
    table.Field<&ItemMaker::recipes>();
    table.Field<&ItemMaker::getLastOutputOfOutput>();
}

// One row of the table: a test on the planned step, and what to do when it holds. `trayIsFull`
// marks the refusal that also calls for a warning.
struct ItemMaker::Rule {
    bool (*applies)(const Step&);
    Deed deed;  // none: the operative refuses
    bool trayIsFull = false;
};

// The first row that applies decides.
const ItemMaker::Rule& ItemMaker::RuleFor(const Step& step) {
    using enum ItemType;
    using S = const Step&;
    // The order of the rows matters. Cooker and stock come before the item types, since a step for
    // a cooker also has a virtual output and would otherwise just add to the dish. For example, a
    // virtual input with a wanted AutoServe output, no cooker and no stock falls through to
    // FinishCompound. The last row holds for any step, so the search cannot run off the end.
    static constexpr auto takes = [](S s, ItemType type) { return IsOfType(s.input, type); };
    static constexpr auto gives = [](S s, ItemType type) { return IsOfType(s.output, type); };
    // clang-format off
    static constexpr Rule RULES[] = {
        {[](S s) { return s.cooker && s.cooker->currentSate == CookerState::Idle; }, &ItemMaker::StartCooker},
        {[](S s) { return s.cooker != nullptr; },                                    nullptr},
        {[](S s) { return s.stocker && !s.stocker->CanBeRestocked(); },              nullptr},
        {[](S s) { return s.stocker != nullptr; },                                   &ItemMaker::RestockStocker},
        {[](S s) { return gives(s, Virtual) && !s.input; },                          &ItemMaker::StartCompound},
        {[](S s) { return gives(s, Virtual); },                                      &ItemMaker::AddCompound},
        {[](S s) { return gives(s, AutoServe) && !s.isWanted; },                     nullptr},
        {[](S s) { return gives(s, AutoServe) && !s.input; },                        &ItemMaker::SendAutoServeItem},
        {[](S s) { return gives(s, AutoServe) && takes(s, Virtual); },               &ItemMaker::FinishCompound},
        {[](S s) { return gives(s, AutoServe); },                                    nullptr},
        {[](S s) { return gives(s, Service) && takes(s, Virtual); },                 &ItemMaker::AddCompound},
        {[](S s) { return gives(s, Service); },                                      nullptr},
        {[](S s) { return s.hasRoom && takes(s, Virtual); },                         &ItemMaker::FinishCompound},
        {[](S s) { return s.hasRoom; },                                              &ItemMaker::AddItemToInventory},
        {[](S)   { return true; },                                                   nullptr, true},
    };
    // clang-format on
    return *std::ranges::find_if(RULES, [&](const Rule& rule) { return rule.applies(step); });
}

void ItemMaker::OnActionStart(Operative* operative, Action, Action) { SetActions(operative); }

void ItemMaker::SetActions(Operative* operative, Item* input, Item* output) {
    // Without an operative the last one is kept, so there must have been one before.
    if (operative) _operative = operative;
    _makerActions.clear();
    for (const Recipe& pair : input || output ? std::vector{Recipe{input, output}} : GetCurrentRecipes(*_operative)) {
        const Step step = GetActionForItems(pair.input, pair.output);
        if (!step.deed) continue;
        _makerActions.push_back(step);
        // The unit is taken at planning, once per step, so it is spoken for while the work time
        // passes. A maker of dishes leaves this to FinishCompound.
        if (GetStocker() && !IsStockerInCompound()) GetStocker()->TakeUnit();
    }
}

// Who holds a dish in the making has come for that alone, if it can be carried on here.
std::vector<Recipe> ItemMaker::GetCurrentRecipes(const Operative& operative) const {
    // A recipe without input counts as fresh. With dish D in hand and the recipes "none to A" and
    // "D to B", only "D to B" is returned; without D, only "none to A".
    std::vector<Recipe> continuing, fresh;
    for (const Recipe& recipe : recipes) {
        if (IsOfType(recipe.input, ItemType::Virtual) && recipe.input == operative.virtualItem)
            continuing.push_back(recipe);
        if (!recipe.input || operative.HasInventoryItem(recipe.input)) fresh.push_back(recipe);
    }
    return continuing.empty() ? fresh : continuing;
}

ItemMaker::Step ItemMaker::GetActionForItems(Item* input, Item* output) const {
    // An empty Step has no deed, so SetActions leaves it out of the plan.
    if (!output || !OperativeHasInputItem(*_operative, input)) return {};
    Step step{
        .input = input,
        .output = output,
        .cooker = output->type == ItemType::Virtual ? GetTargetCooker(output) : nullptr,
        .stocker = StockerFilledBy(*output),
        .hasRoom = HasRoomFor(*_operative, input),
        .isWanted = output->type == ItemType::AutoServe && GetTargetCustomer(output),
    };
    // Noted even if the cooker turns out to be busy and the step is refused.
    if (step.cooker) step.cooker->triggerOfCurrentCooker = object;

    const Rule& rule = RuleFor(step);
    // The warning comes while planning, so the operative is told before the work time has passed.
    if (rule.trayIsFull) WarnOfFullTray();
    step.deed = rule.deed;
    return step;
}

bool ItemMaker::OperativeHasInputItem(const Operative& operative, const Item* item) const {
    // An empty stock on this object has nothing to give, so the recipe fails whatever is carried.
    // A destocking station is exempt, as it does not hand out from its stock.
    if (const Stocker* stock = GetStocker(); stock && stock->Count() <= 0 && !stock->IsDestock()) return false;
    return !item || operative.HasInventoryItem(item) || operative.virtualItem == item;
}

// The output can take the place of a carried input, or of something that is being thrown away.
bool ItemMaker::HasRoomFor(const Operative& operative, const Item* input) {
    // A virtual input lies in no slot of the tray and so frees none: with a full tray and nothing
    // under removal, finishing a dish is refused, while swapping a carried item goes through.
    return !operative.IsTrayFull() || (input && input->type != ItemType::Virtual) ||
           operative.FindSlotUnderRemove() >= 0;
}

ItemCooker* ItemMaker::GetTargetCooker(const Item* input) {
    // The cooker's state is not looked at here; RuleFor refuses the step when it is not idle.
    for (ItemCooker* cooker : M::LM()->itemCookers)
        if (cooker && cooker->CookerRecipeTaking(input)) return cooker;
    return nullptr;
}

Customer* ItemMaker::GetTargetCustomer(const Item* item) {
    for (Customer* guest : M::OM()->customers) {
        const Order* const order = guest ? guest->order.get() : nullptr;
        // Items on their way count as delivered. If an order needs two and one is flying, 2 > 1
        // and the guest still waits for another; with two flying, the search moves on to the next
        // guest.
        if (order && order->active && order->GetItemCount(item) > CountOf(order->itemsInFlight, item)) return guest;
    }
    return nullptr;
}

Stocker* ItemMaker::StockerFilledBy(const Item& output) const {
    // An output may carry the very stock of this station, which means it is handed out from there.
    // It counts as stock to be changed only if it belongs elsewhere or this one is for destocking.
    auto* const stock = output.object->Get<Stocker>();
    return stock && (stock != GetStocker() || stock->IsDestock()) ? stock : nullptr;
}

bool ItemMaker::IsStockerInCompound() const {
    // The first recipe speaks for the whole station, so recipes with virtual and other outputs
    // should not be mixed where there is a stock.
    return !recipes.empty() && IsOfType(recipes.front().output, ItemType::Virtual);
}

void ItemMaker::OnActionEnd(Operative* operative) {
    MinigameLauncher* const launcher = RestockMinigame();
    // An empty plan skips the minigame but still goes through PerformMakerActions, which drops the
    // dish in the making.
    if (!launcher || _makerActions.empty()) return PerformMakerActions();
    // The minigame may outlast this maker, hence the Ref. Nothing is passed for a failure, so the
    // plan is then not carried out.
    const auto onSuccess = [self = Ref<ItemMaker>(this)] {
        if (self) self->PerformMakerActions();
    };
    launcher->OnActionStart(operative, onSuccess, {});
}

MinigameLauncher* ItemMaker::RestockMinigame() const {
    MinigameLauncher* const launcher = MinigameLauncher::On(*object);
    return launcher && launcher->minigameType == RewardMinigameType::restockBasedMinigame ? launcher : nullptr;
}

void ItemMaker::PerformMakerActions() {
    if (!_operative) return;
    // Cleared before the deeds run, since StartCompound and AddOwnIngredient may set a new dish
    // that must survive.
    _operative->SetVirtualItem(nullptr);
    // The plan is moved out first, so it cannot be carried out twice, and a deed may not disturb
    // the list being walked.
    for (const Step& step : std::exchange(_makerActions, {})) (this->*step.deed)(step);
}

const Recipe* ItemMaker::GetScheduledRecipe(Operative& operative) const {
    // A dish that earlier jobs will have left in hand takes precedence, as it does in
    // GetCurrentRecipes.
    if (const Item* dish = operative.GetLastGhost(); IsOfType(dish, ItemType::Virtual) && RecipeTaking(dish))
        return RecipeTaking(dish);
    for (const Recipe& recipe : recipes)
        if (!recipe.input || operative.TryUseGhostItem(recipe.input)) return &recipe;
    return nullptr;
}

Item* ItemMaker::GetOutputOfItem(Item* item) {
    // Follows the chain while the makers allow it: A to B to C gives C. `passed` breaks circles:
    // with A to B to A, the second A is already listed and is returned.
    for (Items passed; item && !Holds(passed, item);) {
        const auto* const maker = item->object->Get<ItemMaker>();
        if (!maker || !maker->getLastOutputOfOutput || maker->recipes.empty()) break;
        if (maker->recipes.size() > 1) {
            DebugManager::Log("Method is for use only on chain of one-recipe items");
            return nullptr;
        }
        passed.emplace_back(item);
        item = maker->recipes.front().output;
    }
    return item;
}

// The result points into `recipes`, so it holds only until that list is changed.
const Recipe* ItemMaker::RecipeTaking(const Item* input) const { return FindRecipe(recipes, &Recipe::input, input); }

const Recipe* ItemMaker::RecipeGiving(const Item* output) const { return FindRecipe(recipes, &Recipe::output, output); }

Stocker* ItemMaker::GetStocker() const { return object->Get<Stocker>(); }

OperativeTarget* ItemMaker::GetStation() const { return object->Get<OperativeTarget>(); }

Item* ItemMaker::GetItem() const { return object->Get<Item>(); }
