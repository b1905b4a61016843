/*
 * Collects the ingredients of one dish, then takes stock for them.
 */
#include "world/operatives/Compound.h"

#include "engine/scene/Object.h"
#include "world/stations/ItemMaker.h"
#include "world/stations/Stocker.h"

void Compound::StartCompound() {
    compoundIngredients.clear();
    compoundInProcess = true;
}

void Compound::DecrementStockers() {
    // The list is emptied before the loop, so a second call takes nothing. An ingredient listed
    // twice costs two units.
    for (const Item* ingredient : std::exchange(compoundIngredients, {})) {
        const ItemMaker* const maker = ingredient ? ingredient->object->Get<ItemMaker>() : nullptr;
        if (Stocker* stocker = maker ? maker->GetStocker() : nullptr) stocker->TakeUnit();
    }
}
