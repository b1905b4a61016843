/*
 * Describes slots and their row to the engine's class tables, and fills a row by adding slot
 * components to the row's own object.
 */
#include "world/items/Inventory.h"

#include "engine/data/Class.h"
#include "engine/scene/Object.h"

template class Registered<IngredientSlot>;
template class Registered<Inventory>;

void IngredientSlot::Describe(Class<IngredientSlot>& table) {
    table.Field<&IngredientSlot::item>();
    table.Field<&IngredientSlot::useCounter>();
    table.Field<&IngredientSlot::counter>();
    table.Field<&IngredientSlot::capacity>();
    table.Field<&IngredientSlot::targetSlot>();
}

void Inventory::Describe(Class<Inventory>& table) {
    table.Field<&Inventory::size>();
    table.Field<&Inventory::slots>();
}

void Inventory::Init() {
    // The signed count lets a size of zero or less give no slots.
    slots.clear();
    while (std::ssize(slots) < size) slots.emplace_back(object->Add<IngredientSlot>());
}
