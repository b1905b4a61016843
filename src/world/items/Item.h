#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Sprite;

enum class ItemType {
    Service,    // done at the guest's place, with nothing carried
    AutoServe,  // flies from its maker to the guest who wants it
    Virtual,    // a dish in the making: held between stations, without a place on the tray
    Default,    // from here on they are real, and take a place on the tray
    Food,
    Drink,
    Text,
    Minigame,  // served by playing the minigame on its object
};

// One kind of thing that is ordered, made, carried or served. Each kind is one object of the scene, and worksheets
// know it by that object's name.
class Item : public Component {
public:
    bool IsReal() const { return type >= ItemType::Default; }
    bool NeedsNoCarrying() const { return type == ItemType::Service || type == ItemType::Minigame; }
    Asset<Sprite> GetSceneSprite() const;      // what its own renderer shows, or none
    Asset<Sprite> GetInventorySprite() const;  // without one of its own, the scene's

    ItemType type = ItemType::Default;
    Asset<Sprite> inventorySprite;
    std::string consumeAnimation;  // goes before the one that its type implies

    static void Describe(Class<Item>& table);
};

using Items = std::vector<Ref<Item>>;

inline int CountOf(const Items& items, const Item* item) {
    return static_cast<int>(std::ranges::count(items, item, &Ref<Item>::Get));
}
inline bool Holds(const Items& items, const Item* item) { return CountOf(items, item) > 0; }
inline bool IsOfType(const Item* item, ItemType type) { return item && item->type == type; }
