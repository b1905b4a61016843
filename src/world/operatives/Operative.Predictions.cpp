/*
 * Plans ahead of the work, so that a tap can count on items that aren't made yet. `Predict` adds a
 * ghost for what a queued job will leave, and `TryUseGhostItem` reserves a carried or expected
 * item for a job. Once the work is over, `EventSucceded` brings the ghosts up to date, and
 * `EventFailed` drops the whole forecast.
 */
#include "world/operatives/Operative.h"

#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "engine/base/Strings.h"
#include "engine/scene/Object.h"
#include "level/LevelManager.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/OperativeTarget.h"
#include "world/stations/Stocker.h"

// What a job at this maker will leave on the tray. A further step of a dish changes the entry of the steps before.
Operative::Entry Operative::Predict(ItemMaker& maker) {
    const Recipe* const recipe = maker.GetScheduledRecipe(*this);
    if (!recipe || !recipe->output) return nullptr;

    // `GetLastGhost` also makes sure that there is an entry to go on with, so `back` below is
    // valid. A cooker starts an entry of its own even if it takes a dish in the making.
    const bool continuesDish =
        IsOfType(recipe->input, ItemType::Virtual) && !dynamic_cast<ItemCooker*>(&maker) && GetLastGhost();
    if (continuesDish) {
        // The steps are kept in order for `EventSucceded` to cross off. The item is then set anew
        // below, so one entry stands for the dish as its last queued step leaves it.
        _inventoryGhosts.back()->receipeSteps.push_back(recipe->output);
        DebugManager::Log(Concat("Added recipe step: ", GetLastGhost()->object->name));
    } else {
        _inventoryGhosts.push_back(std::make_shared<InventoryItem>());
    }

    const Entry& entry = _inventoryGhosts.back();
    const bool isStocked = recipe->output->object->Get<Stocker>();
    entry->item = isStocked ? maker.GetItem() : ItemMaker::GetOutputOfItem(recipe->output);
    entry->inCooker = IsOfType(recipe->output, ItemType::Virtual) && ItemMaker::GetTargetCooker(recipe->output);
    return entry;
}

bool Operative::HasInventoryGhostItem(const Item* item) const {
    return std::ranges::any_of(_inventoryGhosts, [&](const Entry& entry) { return entry->item == item; });
}

Item* Operative::GetLastGhost() const {
    return _inventoryGhosts.empty() ? nullptr : _inventoryGhosts.back()->item.Get();
}

bool Operative::TryUseGhostItem(const Item* item) {
    // What is already carried goes first, then what is expected. Each entry can be reserved once,
    // so two jobs that need the same item need two entries. `AddTarget` moves the reservation into
    // the job.
    for (const auto* entries : {&_inventory, &_inventoryGhosts}) {
        const auto free = [&](const Entry& entry) { return entry->item == item && !entry->used; };
        const auto found = std::ranges::find_if(*entries, free);
        if (found == entries->end()) continue;
        _lastReserved = *found;
        _lastReserved->used = true;
        return true;
    }
    return false;
}

bool Operative::IsGettingItem(const Item* item) const {
    if (!HasInventoryGhostItem(item)) return false;
    // The first cooker with a recipe for the item decides: the item counts only once that cooker
    // is done. What no cooker gives counts as soon as it is expected.
    for (const ItemCooker* cooker : M::LM()->itemCookers)
        if (cooker && cooker->CookerRecipeGiving(item)) return cooker->currentSate == CookerState::Done;
    return true;
}

bool Operative::HasItemInSchedule(const Item* item) const {
    // Counts only during the walk to a job, but then looks at the current station and the whole
    // queue.
    return _activity == Activity::Walking && std::ranges::any_of(Jobs(), [&](const OperativeTarget* station) {
               const auto* const maker = station->object->Get<ItemMaker>();
               return maker && maker->RecipeGiving(item);
           });
}

bool Operative::IsGonnaUseItemElsewhere(const Item* item, const OperativeTarget* checkTarget) const {
    const auto takesIt = [&](const OperativeTarget* station) {
        const auto* const maker = station ? station->object->Get<ItemMaker>() : nullptr;
        return maker && maker->RecipeTaking(item);
    };
    // `checkTarget` is left out only as the current station; a queued job there still counts.
    return std::ranges::any_of(_schedule, takesIt, &Job::operativeTarget) ||
           (currentInteractiontarget != checkTarget && takesIt(currentInteractiontarget));
}

void Operative::EventSucceded() {
    const Entry& entry = _currentEvent.ghostItem;
    if (!virtualItem) {
        // An item that was picked up has left the ghosts already, so this drops one that never
        // reached the tray.
        std::erase(_inventoryGhosts, entry);
        if (std::exchange(compound.compoundInProcess, false)) HideBubble();  // the dish was given up
        return;
    }
    if (!entry) return;

    Items& steps = entry->receipeSteps;
    // Take a dish that goes from A to B: the entry's item is B and its steps are just B. After the
    // first job A is in hand, which isn't the next step, but B is still listed and the forecast
    // stands. After the second job B is in hand and gets crossed off.
    if (!steps.empty() && steps.front() == virtualItem) {
        steps.erase(steps.begin());
        DebugManager::Log(Concat("Removed recipe step: ", virtualItem->object->name));
    } else if (entry->item != virtualItem && !Holds(steps, entry->item)) {
        EventFailed();
    }
}

void Operative::EventFailed() {
    DebugManager::Log("Event failed");
    for (const Entry& entry : _inventory) entry->used = false;
    // Later ghosts may build on the failed one, so all of them go. Jobs share their entries, so
    // the pointers they hold stay valid.
    _inventoryGhosts.clear();
}
