#pragma once

#include <vector>

#include "core/ObjectPool.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Sprite;

// A thing that becomes another one together with a third.
class ItemInput : public Component {
public:
    struct Recipe {
        Ref<ItemInput> input, output;

        static void Describe(Class<Recipe>& table);
    };
    struct ItemRecipe {
        Ref<ItemInput> firstInput, secondInput;

        static void Describe(Class<ItemRecipe>& table);
    };

    Asset<Sprite> GetItemSprite() const;                     // may be none
    ItemInput* GetOutputItem(const ItemInput* input) const;  // none when nothing comes of the two
    bool HowToMakeIsEmpty() const { return !howToMake.firstInput && !howToMake.secondInput; }

    std::vector<Recipe> recipes;    // what it becomes
    ItemRecipe howToMake;           // what it is made of
    Asset<Sprite> inventorySprite;  // in place of that of its `SpriteRenderer`

    static void Describe(Class<ItemInput>& table);
};

using ItemInputPool = ObjectPool<ItemInput>;

// How often a thing is asked for.
struct ItemToCreate {
    Ref<ItemInput> itemToCreate;
    int ammountToMake = 0;

    static void Describe(Class<ItemToCreate>& table);
};
