/*
 * Builds an index from each recipe's output to its stations, once in the constructor. Lookups only
 * read it, so recipes changed afterwards don't show.
 */
#include "world/items/ItemCatalogue.h"

#include "world/stations/ItemCooker.h"

ItemCatalogue::ItemCatalogue(const std::vector<Ref<ItemMaker>>& makers, const std::vector<Ref<ItemCooker>>& cookers) {
    const auto addMaker = [&](ItemMaker* maker) {
        for (const Recipe& recipe : maker->recipes)
            if (recipe.output) _sources[recipe.output].makers.emplace_back(maker);
    };
    for (ItemMaker* maker : makers) addMaker(maker);
    for (ItemCooker* cooker : cookers) {
        for (const CookerRecipe& recipe : cooker->cookerRecipes)
            if (recipe.output) _sources[recipe.output].cookers.emplace_back(cooker);
        // A cooker is also a maker, so its plain recipes go under `makers` and its cooker recipes
        // under `cookers`.
        addMaker(cooker);
    }
}

std::vector<Ref<ItemMaker>> ItemCatalogue::GetItemMakers(const Item* item) const { return SourcesOf(item).makers; }

std::vector<Ref<ItemCooker>> ItemCatalogue::GetItemCookers(const Item* item) const { return SourcesOf(item).cookers; }

const ItemCatalogue::Sources& ItemCatalogue::SourcesOf(const Item* item) const {
    // One shared empty entry answers for unknown items and null, without adding them to the map.
    static const Sources NONE;
    const auto found = _sources.find(item);
    return found == _sources.end() ? NONE : found->second;
}
