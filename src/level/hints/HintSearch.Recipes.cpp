/*
 * Traces an ordered item back through its recipes to the first station that has to be visited now.
 * GetFirstStepItemMaker guards the walk, StepBack picks the station and recipe, and FollowRecipe
 * goes on to a missing input or to the restocking of an empty stock, or ends at the station
 * itself. The score is added up along the way, so it may be raised even when no station comes
 * back. compoundItemInAssembly is set as a side result for the caller.
 */
#include "level/hints/HintSearch.h"

#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/scene/Object.h"
#include "level/LevelManager.h"
#include "world/operatives/Operative.h"
#include "world/orders/OrderManager.h"
#include "world/places/OrderTarget.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/OperativeTarget.h"
#include "world/stations/Stocker.h"

// Where an item comes from, and who would fetch it.
struct HintSearch::Source {
    ItemMaker& station;
    const Recipe& recipe;
    const ItemCooker* cooker;  // the station, if it is one
    const Operative &worker, &main;
};

namespace {

constexpr int HINT_SCORE_STEP = 1;
constexpr int HINT_SCORE_VIRTUAL_CONTINUATION = 100;
constexpr int HINT_SCORE_COOKER_DONE = 50;
constexpr int HINT_SCORE_COOKER_TIME_SCALER = 1;  // for each second that a cooker ahead will take

// A station that the player has never been to goes before all others.
void ScoreStep(const ItemMaker& station, HintScore& score) {
    score.priority += HINT_SCORE_STEP;
    if (std::ranges::count(M::PP()->GetVisitedOperativeTargetNames(), station.object->name) == 0)
        score.topPriority = true;
}

// Of several, the last with a stock; the others fill it.
ItemMaker* MakerToFetchFrom(const std::vector<Ref<ItemMaker>>& makers) {
    // A single maker is taken with or without a stock; among several, none with a stock means no
    // result.
    if (makers.size() == 1) return makers.front();
    ItemMaker* stocked = nullptr;
    for (ItemMaker* maker : makers)
        if (maker && maker->GetStocker()) stocked = maker;
    return stocked;
}

ItemMaker* GetRestockingItemMaker(const ItemMaker& stocked) {
    for (ItemMaker* maker : M::LM()->itemMakers)
        if (maker && maker != &stocked && maker->RecipeGiving(stocked.GetItem())) return maker;
    return nullptr;
}

// Searches run every frame, and once is enough.
void ReportUnmakeable(const Item& item) {
    const std::string message = "Ordered item " + item.object->name + " has no ItemMaker";
    if (std::ranges::count(DebugManager::errorLog, message) == 0) DebugManager::PromptError(message);
}

bool RequireRestock(const ItemMaker& maker) { return maker.GetStocker() && maker.GetStocker()->Count() <= 0; }

bool HoldsOrGets(const Operative& operative, const Item* item) {
    return operative.virtualItem == item || operative.IsGettingItem(item);
}

bool IsKeyOfAPlace(const Item* item) {
    return std::ranges::any_of(M::OM()->orderPoints,
                               [&](const OrderTarget* place) { return place && place->key == item; });
}

}  // namespace

ItemMaker* HintSearch::GetFirstStepItemMaker(Item* item, HintScore& score, int allowed) {
    // An item already on the path ends the walk: if A needs B and B needs A, the path holds A and
    // B when A comes up again, and null stops an endless recursion.
    if (!item || Holds(_path, item)) return nullptr;
    _path.emplace_back(item);
    ItemMaker* const station = StepBack(item, score, allowed);
    // Off the path again, so that another branch may need the same item.
    _path.pop_back();
    return station;
}

ItemMaker* HintSearch::StepBack(Item* wanted, HintScore& score, int allowed) {
    const auto makers = M::LM()->GetItemMakersForItem(wanted);
    const auto cookers = M::LM()->GetItemCookersForItem(wanted);
    if (makers.empty() && cookers.empty()) {
        if (!wanted->NeedsNoCarrying()) ReportUnmakeable(*wanted);
        return nullptr;
    }

    ItemCooker* const cooker = cookers.empty() ? nullptr : cookers.front().Get();
    // An occupied cooker offers no step, even for an item that other makers give.
    if (cooker && cooker->IsOccupied()) return nullptr;
    if (cooker && cooker->currentSate == CookerState::Done) {
        score.priority += HINT_SCORE_COOKER_DONE;
        return cooker;  // also when something else has to come out first
    }

    ItemMaker* const station = cooker ? cooker : MakerToFetchFrom(makers);
    const Operative* const main = M::LM()->GetMainOperative();
    if (!station || !main) return nullptr;
    const Recipe* const recipe = cooker ? cooker->CookerRecipeGiving(wanted) : station->RecipeGiving(wanted);
    const Operative* const worker = station->GetStation() ? station->GetStation()->Worker() : main;
    return recipe ? FollowRecipe({*station, *recipe, cooker, *worker, *main}, score, allowed) : nullptr;
}

ItemMaker* HintSearch::FollowRecipe(const Source& source, HintScore& score, int allowed) {
    const auto& [station, recipe, cooker, worker, main] = source;
    ScoreCompound(source, score);

    if (main.GetItemCount(recipe.output) >= allowed || HoldsOrGets(worker, recipe.output) ||
        IsKeyOfAPlace(recipe.output)) {
        const OperativeTarget* const target = station.GetStation();
        // Set afresh, not added to: while an operative is busy at this station, the empty result
        // takes the top mark and outranks items without it.
        score.topPriority =
            target && (worker.currentInteractiontarget == target || main.currentInteractiontarget == target);
        return nullptr;
    }

    if (recipe.input && !worker.HasInventoryItem(recipe.input) && !HoldsOrGets(worker, recipe.input)) {
        // Longer ways score higher: with a rawTime of 3.5 the cooker adds 1 + 3, and a maker that
        // gives the input from nothing adds 1 more, 5 in all.
        ScoreStep(station, score);
        if (cooker) score.priority += HINT_SCORE_COOKER_TIME_SCALER * static_cast<int>(cooker->rawTime);
        return GetFirstStepItemMaker(recipe.input, score);
    }

    ItemMaker* const next = RequireRestock(station) ? GetRestockingStep(source, score) : &station;
    // A cooker fed with a Virtual item is not offered as a step, though the score given so far
    // stays.
    const bool startsFromAfar = cooker && next == cooker && IsOfType(recipe.input, ItemType::Virtual);
    if (!next || startsFromAfar) return nullptr;
    ScoreStep(*next, score);
    return next;
}

void HintSearch::ScoreCompound(const Source& source, HintScore& score) {
    const Item* const input = source.recipe.input;
    const auto canContinue = [&](const Operative& operative) {
        return HoldsOrGets(operative, input) && !operative.IsGonnaUseItemElsewhere(input, source.station.GetStation());
    };
    // Only an operative who has or is getting the input, and does not plan it for another station,
    // can continue the dish here.
    if (!canContinue(source.worker) && !canContinue(source.main)) return;

    const bool staysUnfinished = IsOfType(source.recipe.output, ItemType::Virtual);
    if (IsOfType(input, ItemType::Virtual)) {
        score.priority += HINT_SCORE_VIRTUAL_CONTINUATION;
        score.topPriority = true;
        // A finished output clears it, a Virtual one sets it; when neither item is Virtual it
        // stays as it was.
        compoundItemInAssembly = staysUnfinished;
    } else if (staysUnfinished) {
        compoundItemInAssembly = true;
    }
}

// The stock is the wanted item itself, or an item of its own from which the station draws.
ItemMaker* HintSearch::GetRestockingStep(const Source& source, HintScore& score) {
    Item* const stock = source.station.GetItem();
    if (stock == source.recipe.output) {
        ItemMaker* const restocker = GetRestockingItemMaker(source.station);
        Item* const input = restocker ? restocker->RecipeGiving(stock)->input.Get() : nullptr;
        // A restocker with an input is traced back through that input; without one it is the step
        // itself.
        return input ? GetFirstStepItemMaker(input, score) : restocker;
    }
    ItemMaker* const step = GetFirstStepItemMaker(stock, score);
    // A step the worker already has on the schedule needs no hint.
    return step && source.worker.HasTargetInSchedule(step->GetStation()) ? nullptr : step;
}
