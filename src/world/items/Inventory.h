#pragma once

#include "world/items/Item.h"

// Room for one kind of ingredient.
class IngredientSlot : public Component {
public:
    Ref<Item> item;
    bool useCounter = false;
    int counter = 0, capacity = 0;
    Ref<IngredientSlot> targetSlot;

    static void Describe(Class<IngredientSlot>& table);
};

// A row of ingredient slots in a scene. It is not the tray, which the main `Operative` keeps itself.
class Inventory : public Component {
public:
    void Init();  // as many empty slots as `size` says, on its own object

    int size = 6;
    std::vector<Ref<IngredientSlot>> slots;

    static void Describe(Class<Inventory>& table);
};
