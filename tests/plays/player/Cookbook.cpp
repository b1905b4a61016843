/*
 * Finds the stations to tap, in order, to obtain an item, by following recipes backwards from
 * output to input. RouteWithin picks the station that gives the item, and RouteThrough puts the
 * way to its input in front; they call each other until a recipe needs no input. Nothing is
 * remembered between calls, so the answers follow whichever stations are open at that moment.
 */
#include "plays/player/Cookbook.h"

#include "core/M.h"
#include "engine/scene/Object.h"
#include "level/LevelManager.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/OperativeTarget.h"
#include "world/stations/Stocker.h"

namespace {

constexpr int MOST_STEPS = 8;  // recipes that need each other lead nowhere

bool IsOpen(const ItemMaker* maker) {
    return maker && maker->GetStation() && maker->GetStation()->IsActiveAndEnabled();
}

Cookbook::Route RouteWithin(const Item* item, int stepsLeft);

Cookbook::Route RouteThrough(const ItemMaker& maker, const Recipe& recipe, int stepsLeft) {
    if (!recipe.input) return {maker.GetStation()};
    Cookbook::Route route = RouteWithin(recipe.input, stepsLeft - 1);
    // A cooker whose input is not a real item is left off, so the route ends at the station that
    // makes the input. An empty route stays empty, or a way with a missing link would pass for a
    // whole one.
    const bool startsFromAfar = dynamic_cast<const ItemCooker*>(&maker) && !recipe.input->IsReal();
    if (!route.empty() && !startsFromAfar) route.push_back(maker.GetStation());
    return route;
}

Cookbook::Route RouteWithin(const Item* item, int stepsLeft) {
    if (stepsLeft == 0) return {};
    if (const ItemCooker* cooker = Cookbook::CookerOf(item))
        return RouteThrough(*cooker, *cooker->CookerRecipeGiving(item), stepsLeft);
    // The first open maker with a recipe decides, even if its input then proves to have no way.
    for (const ItemMaker* maker : M::LM()->itemMakers)
        if (const Recipe* recipe = IsOpen(maker) ? maker->RecipeGiving(item) : nullptr)
            return RouteThrough(*maker, *recipe, stepsLeft);
    return {};
}

}  // namespace

Cookbook::Route Cookbook::RouteTo(const Item* item) { return item ? RouteWithin(item, MOST_STEPS) : Route{}; }

ItemCooker* Cookbook::CookerOf(const Item* item) {
    for (ItemCooker* cooker : M::LM()->itemCookers)
        if (IsOpen(cooker) && cooker->CookerRecipeGiving(item)) return cooker;
    return nullptr;
}

const Item* Cookbook::BaseOf(const Item* dish) {
    for (const ItemMaker* maker : M::LM()->itemMakers)
        if (const Recipe* recipe = IsOpen(maker) ? maker->RecipeGiving(dish) : nullptr)
            return recipe->input && recipe->input->IsReal() ? recipe->input.Get() : nullptr;
    return nullptr;
}

// A stock is filled by whoever makes the item on its own object.
Cookbook::Route Cookbook::RouteToRefill(const Stocker& stock) {
    // A route that ends at the stock's own object takes from the stock and does not fill it.
    Route route = RouteTo(stock.object->Get<Item>());
    return !route.empty() && route.back()->object == stock.object ? Route{} : route;
}

std::vector<Stocker*> Cookbook::Stocks() {
    std::vector<Stocker*> stocks;
    for (const ItemMaker* maker : M::LM()->itemMakers)
        if (IsOpen(maker) && maker->GetStocker() && !RouteToRefill(*maker->GetStocker()).empty())
            stocks.push_back(maker->GetStocker());
    return stocks;
}
