/*
 * Holds what a thing combines with and what comes of it. Partners are matched by their sprites and
 * not by identity, so another object with the same picture fits the same recipe. The remaining
 * types are plain data for the scene.
 */
#include "minigames/kinds/aim/ItemInput.h"

#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"

template class Registered<ItemInput>;

void ItemInput::Recipe::Describe(Class<Recipe>& table) {
    table.Field<&Recipe::input>();
    table.Field<&Recipe::output>();
}

void ItemInput::ItemRecipe::Describe(Class<ItemRecipe>& table) {
    table.Field<&ItemRecipe::firstInput>();
    table.Field<&ItemRecipe::secondInput>();
}

void ItemInput::Describe(Class<ItemInput>& table) {
    table.Field<&ItemInput::recipes>();
    table.Field<&ItemInput::howToMake>();
    table.Field<&ItemInput::inventorySprite>();
}

void ItemToCreate::Describe(Class<ItemToCreate>& table) {
    table.Field<&ItemToCreate::itemToCreate>();
    table.Field<&ItemToCreate::ammountToMake>();
}

Asset<Sprite> ItemInput::GetItemSprite() const {
    const auto* const renderer = object->Get<SpriteRenderer>();
    // An inventory sprite wins over the renderer's. With neither a sprite of its own nor a
    // renderer, the result is empty.
    return inventorySprite || !renderer ? inventorySprite : renderer->sprite;
}

ItemInput* ItemInput::GetOutputItem(const ItemInput* input) const {
    if (!input) return nullptr;
    // The first recipe that matches wins, and one without an input is passed over. A match whose
    // output is unset gives null, just as no match does.
    const auto recipe = std::ranges::find_if(
        recipes, [&](const Recipe& one) { return one.input && one.input->GetItemSprite() == input->GetItemSprite(); });
    return recipe == recipes.end() ? nullptr : recipe->output.Get();
}
