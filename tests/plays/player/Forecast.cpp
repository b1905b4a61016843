/*
 * Plays the lined-up jobs through on copies of the tray and the orders, to show what will be left
 * to do. The constructor does it all, in an order that matters: what is cooking, then the helpers'
 * jobs, then dishes in the air, then the main operative's jobs. For each job, Serve settles the
 * order at that station, and Visit applies the recipe that the station would carry out. The item
 * in hand links one visit to the next.
 */
#include "plays/player/Forecast.h"

#include "core/M.h"
#include "engine/scene/Object.h"
#include "level/LevelManager.h"
#include "world/operatives/Operative.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/OperativeTarget.h"
#include "world/stations/Stocker.h"

bool TakeOne(Dishes& from, const Item* dish) {
    const auto found = std::ranges::find(from, dish);
    if (found == from.end()) return false;
    from.erase(found);
    return true;
}

Dishes Without(Dishes dishes, const Dishes& others) {
    for (const Item* other : others) TakeOne(dishes, other);
    return dishes;
}

Forecast::Forecast(const Glance& glance)
    : tray(glance.tray), orders(glance.orders), traySize(glance.traySize), fullestTray(glance.tray.size()) {
    // This comes before any job, since a visit to a cooker with a cooked dish moves that dish out
    // of this list.
    for (const ItemCooker* cooker : M::LM()->itemCookers)
        if (cooker && cooker->currentCookerRecipe && cooker->currentSate != CookerState::Burned)
            cooking.push_back(cooker->currentCookerRecipe->output);
    for (OperativeTarget* station : glance.helpersJobs) {
        _inHand = station->Worker()->virtualItem;
        Serve(*station);
        // A helper goes on by herself from station to station, so one job stands for the whole
        // chain. What she makes goes to fromHelpers, not to the tray.
        for (; station; station = station->postInteractionTarget) Visit(*station, fromHelpers);
    }
    for (const Item* dish : glance.inTheAir) Fling(dish);

    const Operative* const main = M::LM()->GetMainOperative();
    _inHand = main ? main->virtualItem.Get() : nullptr;  // the bubble over her shows it
    for (OperativeTarget* station : glance.jobs) {
        Serve(*station);
        Visit(*station, tray);
        // Measured after each job, as a later serving may empty the tray again and hide how full
        // it was.
        fullestTray = std::max<int>(fullestTray, tray.size());
    }
}

int Forecast::StockOf(const Stocker& stocker) const {
    const auto change = _stockChanges.find(&stocker);
    // With 2 in stock, a refill of 3 and one taken, the change is 2; the sum of 4 is cut to a
    // maxCount of 3.
    return std::min(stocker.Count() + (change == _stockChanges.end() ? 0 : change->second), stocker.maxCount);
}

int Forecast::Room() const { return traySize - std::ssize(tray) - std::ssize(fromHelpers) - std::ssize(cooking); }
// With 4 places, 1 dish on the tray at the end, 3 at the fullest and nothing on its way, Room is 3
// but this is 3 + 1 - 3 = 1.
int Forecast::RoomAllAlong() const { return Room() + std::ssize(tray) - fullestTray; }

void Forecast::Serve(const OperativeTarget& station) {
    const auto order = std::ranges::find(orders, &station, [](const Wish& wish) { return wish.station.Get(); });
    if (order == orders.end()) return;
    // Dishes that the tray lacks stay on the order, so a part serving leaves the rest to be
    // fetched.
    std::erase_if(order->dishes, [&](const Item* dish) { return dish->NeedsNoCarrying() || TakeOne(tray, dish); });
    if (order->dishes.empty()) orders.erase(order);
}

void Forecast::Fling(const Item* dish) {
    for (auto order = orders.begin(); order != orders.end(); ++order) {
        if (!TakeOne(order->dishes, dish)) continue;
        if (order->dishes.empty()) orders.erase(order);
        return;
    }
}

void Forecast::Visit(OperativeTarget& station, Dishes& onto) {
    // This test also consumes: an input found on the tray is taken off it. The search stops at the
    // first recipe that fits, so no other recipe's input is used up.
    const auto hasInput = [&](const Recipe& recipe) {
        return !recipe.input || recipe.input == _inHand || TakeOne(tray, recipe.input);
    };
    if (const auto* cooker = station.object->Get<ItemCooker>()) {
        if (const Item* cooked = cooker->GetCookedItem()) {
            // The dish is handed over only if it is still listed, so a second visit does not bring
            // it twice.
            if (TakeOne(cooking, cooked)) onto.push_back(cooked);
        } else if (const auto recipe = std::ranges::find_if(cooker->cookerRecipes, hasInput);
                   recipe != cooker->cookerRecipes.end()) {
            cooking.push_back(recipe->output);
        }
        return;
    }
    const auto* const maker = station.object->Get<ItemMaker>();
    if (!maker) return;
    const auto recipe = std::ranges::find_if(maker->recipes, hasInput);
    if (recipe == maker->recipes.end()) return;
    if (maker->GetStocker() && !station.IsWorking()) --_stockChanges[maker->GetStocker()];
    // Cleared only after the search above has compared it with the inputs; the last branch below
    // fills it again for the next station.
    _inHand = nullptr;
    // An output that lies on another station's stock is a refill. One on the maker's own stock is
    // an item being taken from it.
    if (const auto* refilled = recipe->output->object->Get<Stocker>(); refilled && refilled != maker->GetStocker()) {
        _stockChanges[refilled] += refilled->incrementValue;
    } else if (recipe->output->IsReal()) {
        onto.push_back(recipe->output);
    } else if (recipe->output->type == ItemType::AutoServe) {
        Fling(recipe->output);
    } else {
        _inHand = recipe->output;
    }
}
