/*
 * Takes a dish through idle, cooking, done and burned with a single routine, Cook, as its clock. A
 * visit or Receive begins it through Start, which accepts only an idle cooker. A done dish leaves
 * through Collect, called by a visit or by the clock itself through Offer; otherwise it burns and
 * the cooker empties. Here _operative is whoever acts at the moment, while _cook is the one who
 * started the dish, and currentCookerRecipe holds from Start until Empty.
 */
#include "world/stations/ItemCooker.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/balance/BalanceManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/main/MasterValuesSheet.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/queries/Collider.h"
#include "engine/widgets/controls/Slider.h"
#include "level/LevelManager.h"
#include "world/operatives/Operative.h"
#include "world/stations/OperativeTarget.h"
#include "world/stations/Stocker.h"

template class Registered<ItemCooker>;
template class Registered<FillCooker>;

void CookerRecipe::Describe(Class<CookerRecipe>& table) {
    table.Base<Recipe>();
    table.Field<&CookerRecipe::raw>();
    table.Field<&CookerRecipe::stages>();
    table.Field<&CookerRecipe::burned>();
}

void ItemCooker::Describe(Class<ItemCooker>& table) {
    table.Base<ItemMaker>();
    table.Field<&ItemCooker::cookerRecipes>();
    table.Field<&ItemCooker::items>();
    table.Field<&ItemCooker::useTimerDisplay>();
    table.Field<&ItemCooker::timeSlider>();
    table.Field<&ItemCooker::unburnable>();
    table.Field<&ItemCooker::showRawItem>();
    table.Field<&ItemCooker::hideTriggerOnCook>();
    table.Field<&ItemCooker::useColliderSwap>();
    table.Field<&ItemCooker::holdOperativeForCooking>();
}

void ItemCooker::OnFirstFrame() {
    for (const CookerRecipe& recipe : cookerRecipes) {
        // The output is not among these and keeps its ItemMaker, which Collect needs to hand it
        // over.
        for (const Item* item : recipe.ItemsOnlyShown()) {
            auto* const maker = item->object->Get<ItemMaker>();
            if (!maker) continue;
            DebugManager::PromptWarning("Remove component ItemMaker from item " + item->object->name);
            maker->Destroy();
        }
    }
    PrepareDisplay();
}

// Its clock has ended with it, and would never come to let go of the dish or the operative.
void ItemCooker::OnDeactivated() {
    if (!IsOccupied()) return;
    if (holdOperativeForCooking && _cook) _cook->targetLock = false;
    PutOut();
}

void ItemCooker::PutOut() {
    StopCooker();
    if (currentSate == CookerState::Idle) return;
    // SetState instead of ChangeState, so nobody is told of this change.
    SetState(CookerState::Idle);
    Empty();
}

Items CookerRecipe::ItemsOnlyShown() const {
    Items shown = stages;
    shown.insert(shown.end(), {raw, burned});
    // Callers use the items without a check, so empty entries have to go.
    std::erase(shown, nullptr);
    return shown;
}

void ItemCooker::SetTimesFromMasterValues() {
    const auto read = [&](std::string_view time) {
        const int location = PlayerProfile::GetLocationFromLevelName(M::MM()->LevelID());
        // At location 2 the raw time is read from "timerRawTime@location_2" with a timer display,
        // and from "cookerRawTime@location_2" without.
        return M::MM()->masterValuesSheet->GetValue(
            Concat(useTimerDisplay ? "timer" : "cooker", time, "@location_", location));
    };
    rawTime = read("RawTime");
    doneTime = read("DoneTime");
    burnedTime = read("BurnedTime");
}

bool ItemCooker::AcceptTap() {
    // The cooker is stopped before the question whether it is occupied, but the state stays done,
    // so the visit that follows can still collect.
    if (currentSate == CookerState::Done) StopCooker();
    if (IsOccupied()) AskForPatience();
    return !IsOccupied();
}

// Null in every state but done, so the output must be fetched before the state moves on.
Item* ItemCooker::GetCookedItem() const {
    return currentSate == CookerState::Done ? currentCookerRecipe->output.Get() : nullptr;
}

const CookerRecipe* ItemCooker::CookerRecipeTaking(const Item* input) const {
    return FindRecipe(cookerRecipes, &Recipe::input, input);
}

const CookerRecipe* ItemCooker::CookerRecipeGiving(const Item* output) const {
    return FindRecipe(cookerRecipes, &Recipe::output, output);
}

const Recipe* ItemCooker::GetScheduledRecipe(Operative& operative) const {
    if (currentSate == CookerState::Done) return currentCookerRecipe;
    // The first match in the list wins, and a recipe without input matches at once, which hides
    // those after it. If none matches, the answer is the dish being made, or null when there is
    // none.
    for (const CookerRecipe& recipe : cookerRecipes)
        if (!recipe.input || operative.TryUseGhostItem(recipe.input)) return &recipe;
    return currentCookerRecipe;
}

// For the dish in the making; else for what lies foremost on the tray; else one that needs nothing.
const CookerRecipe* ItemCooker::GetCurrentCookerRecipe(const Operative& operative) const {
    if (const Item* dish = operative.virtualItem; dish && CookerRecipeTaking(dish)) return CookerRecipeTaking(dish);

    const CookerRecipe* foremost = nullptr;
    for (const CookerRecipe& recipe : cookerRecipes) {
        const int slot = operative.GetItemIndexInInventory(recipe.input);
        // The lowest slot wins, whatever the order of the recipes: with inputs in slots 2 and 0,
        // the one in 0 is cooked.
        if (slot >= 0 && (!foremost || slot < operative.GetItemIndexInInventory(foremost->input))) foremost = &recipe;
    }
    return foremost ? foremost : CookerRecipeTaking(nullptr);
}

void ItemCooker::OnActionStart(Operative* operative, Action, Action) { _operative = operative; }

bool ItemCooker::PredictSuccess() const {
    if (!_operative) return false;
    // Room matters only for a product that goes on the tray; a done dish bound elsewhere can be
    // fetched with a full one.
    if (currentSate == CookerState::Done) return !GoesOnTheTray() || HasRoomFor(*_operative, nullptr);
    return currentSate == CookerState::Idle && GetCurrentCookerRecipe(*_operative);
}

void ItemCooker::OnActionEnd(Operative* operative) {
    _operative = operative;
    // The recipe is looked up before the virtual item is cleared, because that item may be what
    // decides it.
    const CookerRecipe* const recipe = GetCurrentCookerRecipe(*operative);
    operative->SetVirtualItem(nullptr);
    if (currentSate == CookerState::Done) return Collect();
    Start(recipe, nullptr);
}

void ItemCooker::Receive(Operative* operative, Item* input, SpriteRenderer* trigger) {
    if (currentSate != CookerState::Idle) return;
    _operative = operative;
    Start(CookerRecipeTaking(input), trigger);
}

void ItemCooker::Start(const CookerRecipe* recipe, SpriteRenderer* trigger) {
    if (currentSate != CookerState::Idle) return;
    SwapColliders();
    if (!recipe) return DebugManager::Log("There is no cooker recipe that can be made from possessed ingredients");
    if (Stocker* stock = GetStocker()) {
        // An empty stock ends the attempt before the ingredient is taken from the operative.
        if (stock->Count() <= 0) return;
        stock->Decrement(1);
    }
    _operative->RemoveInventoryItem(recipe->input);
    // This points into cookerRecipes, so that list must not change while a dish is being made. It
    // is set before the routine starts, as Cook reads it for the first picture.
    currentCookerRecipe = recipe;
    _triggerSprite = trigger;
    _cook = _operative;
    _cooking = StartRoutine(Cook());
}

// The phases go by the clock alone, so one long frame may pass over the done phase.
Routine ItemCooker::Cook() {
    // All three limits count from the start of cooking. If the phases last 5, 4 and 3 seconds, the
    // dish is done after 5, burns after 9 and is gone after 12.
    const float doneAt = M::BM()->GetValue("cookingTime", object->name, rawTime);
    const float burnsAt = doneAt + M::BM()->GetValue("cookerDoneTime", object->name, doneTime);
    const float emptiesAt = burnsAt + burnedTime;
    float timer = 0;
    const auto tick = [&] {
        // Frames outside the main gameplay pass without moving the clock.
        if (M::LM()->IsMainGameplayCurrent()) timer += Time::Delta();
        return NextFrame();
    };

    ShowCooking();
    ChangeState(CookerState::Cooking);
    while (timer <= doneAt) {
        if (holdOperativeForCooking && _cook) _cook->targetLock = true;  // anew, as a follow-up job breaks it
        ShowRaw(InverseLerp(0, doneAt, timer));
        co_await tick();
    }

    ShowSlider(false);
    _doneSoundTimer = 0;
    // A dish that cannot burn, or whose cook is held, never leaves this loop by time; only Offer
    // or a stop from outside ends it. ChangeState may be called each frame, as it does nothing
    // when the state is the same.
    while (unburnable || holdOperativeForCooking || timer <= burnsAt) {
        ChangeState(CookerState::Done);
        TurnDial(1 + InverseLerp(doneAt, burnsAt, timer));
        RingWhileDone();
        // Nothing may use the recipe after this, since Collect may have emptied the cooker.
        if (Offer()) co_return;
        co_await tick();
    }

    while (timer <= emptiesAt) {
        ChangeState(CookerState::Burned);
        TurnDial(2 + InverseLerp(burnsAt, emptiesAt, timer));
        ShowItem(currentCookerRecipe->burned);
        co_await tick();
    }
    // The recipe is cleared only afterwards, so that the event still carries it.
    ChangeState(CookerState::Idle);
    Empty();
}

// Answers whether the output is taken care of, so that the clock can stop.
bool ItemCooker::Offer() {
    const bool fliesByItself = IsOfType(GetCookedItem(), ItemType::AutoServe);
    if (!fliesByItself) ShowItem(GetCookedItem());
    if (!_cook) return false;

    if (holdOperativeForCooking) _cook->targetLock = false;
    if (!fliesByItself) {
        // The held cook is sent to this station to fetch the dish. The clock stops here, and the
        // cooker stays done until that visit.
        if (holdOperativeForCooking) _cook->AddTarget(GetStation(), true, true);
        return holdOperativeForCooking;
    }
    // The cook is coming here anyway, and that visit will collect the dish.
    if (_cook->HasTargetInSchedule(GetStation())) return false;

    const Ref<Item> dishInHand = _cook->virtualItem;  // it is busy elsewhere, and keeps that
    // Collect hands the dish to _operative, who may by now be somebody other than the cook.
    _operative = _cook;
    Collect();
    _cook->virtualItem = dishInHand;
    // This holds even if Collect found no room: the clock stops, and the dish stays done for a
    // later visit.
    return true;
}

Item* ItemCooker::Product() const {
    const Item* const output = GetCookedItem();
    const auto* const maker = output ? output->object->Get<ItemMaker>() : nullptr;
    if (!maker) return nullptr;
    const Recipe* const recipe =
        maker->RecipeGiving(output) ? maker->RecipeGiving(output) : maker->RecipeTaking(output);
    return recipe ? recipe->output.Get() : nullptr;
}

bool ItemCooker::GoesOnTheTray() const {
    const Item* const product = Product();
    // A product implies that the output has an ItemMaker, so Needed has one to work with here.
    return product && product->IsReal() && !Needed(GetCookedItem()->object->Get<ItemMaker>()).StockerFilledBy(*product);
}

void ItemCooker::Collect() {
    // Kept for the event at the end, when the state is idle and GetCookedItem would give null.
    Item* const output = GetCookedItem();
    if (Item* product = Product()) {
        ItemMaker& maker = Needed(output->object->Get<ItemMaker>());
        // A virtual output is put in the operative's hand before its maker is asked, as the maker
        // acts on that operative.
        if (output->type == ItemType::Virtual) _operative->SetVirtualItem(output);
        maker.SetActions(_operative, nullptr, product);
        if (GoesOnTheTray() && !maker.PredictSuccess()) return;  // it waits here until there is room
        maker.OnActionEnd(_operative);
    } else {
        DebugManager::PromptError(
            Concat("What cooker ", Quoted(object->name), " cooks has no ItemMaker with a recipe for it"));
    }

    SwapColliders();
    StopCooker();
    SetState(CookerState::Idle);
    Empty();
    // Sent last, when the cooker is idle and empty, so a listener may start the next dish at once.
    M::EM()->OnCookerItemPicked(this, output);
}

void ItemCooker::Empty() {
    currentCookerRecipe = nullptr;
    ShowEmpty();
}

void ItemCooker::ChangeState(CookerState state) {
    if (currentSate == state) return;
    SetState(state);
    M::EM()->OnCookerChangeState(this, state, currentCookerRecipe);
}

void ItemCooker::SwapColliders() const {
    if (!useColliderSwap) return;
    for (const Object* station : {object, triggerOfCurrentCooker.Get()})
        if (auto* const collider = station ? station->Get<Collider>() : nullptr)
            collider->SetEnabled(!collider->IsEnabled());
}
