#pragma once

#include "world/items/Item.h"

// The ingredients of the dish that an operative is putting together.
class Compound {
public:
    void StartCompound();
    void AddIngredient(Item* item) { compoundIngredients.emplace_back(item); }
    void DecrementStockers();  // one unit from each ingredient's stock

    Items compoundIngredients;
    bool compoundInProcess = false;
};
