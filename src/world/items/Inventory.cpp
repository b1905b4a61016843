#include "world/items/Inventory.h"

#include "engine/data/Class.h"
#include "engine/scene/Object.h"

template class Registered<IngredientSlot>;
template class Registered<Inventory>;

void IngredientSlot::Describe(Class<IngredientSlot>& table) {
    table.Field("item", &IngredientSlot::item);
    table.Field("useCounter", &IngredientSlot::useCounter);
    table.Field("counter", &IngredientSlot::counter);
    table.Field("capacity", &IngredientSlot::capacity);
    table.Field("targetSlot", &IngredientSlot::targetSlot);
}

void Inventory::Describe(Class<Inventory>& table) {
    table.Field("size", &Inventory::size);
    table.Field("slots", &Inventory::slots);
}

void Inventory::Init() {
    slots.clear();
    while (std::ssize(slots) < size) slots.emplace_back(object->Add<IngredientSlot>());
}
