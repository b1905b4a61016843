#pragma once

#include <map>
#include <vector>

#include "engine/base/Ref.h"

class Item;
class ItemCooker;
class ItemMaker;

// The level's recipes read backwards: who makes an item. A station is listed once for every recipe that gives it.
class ItemCatalogue {
public:
    ItemCatalogue() = default;
    ItemCatalogue(const std::vector<Ref<ItemMaker>>& makers, const std::vector<Ref<ItemCooker>>& cookers);

    std::vector<Ref<ItemMaker>> GetItemMakers(const Item* item) const;
    std::vector<Ref<ItemCooker>> GetItemCookers(const Item* item) const;

private:
    struct Sources {
        std::vector<Ref<ItemMaker>> makers;
        std::vector<Ref<ItemCooker>> cookers;
    };

    const Sources& SourcesOf(const Item* item) const;

    std::map<const Item*, Sources> _sources;
};
