/*
 * Registers the item component with its fields. Its pictures are looked up at each call, so a
 * sprite changed on the renderer shows the next time.
 */
#include "world/items/Item.h"

#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"

template class Registered<Item>;

void Item::Describe(Class<Item>& table) {
    table.Field<&Item::type>();
    table.Field<&Item::inventorySprite>();
    table.Field<&Item::consumeAnimation>();
}

Asset<Sprite> Item::GetSceneSprite() const {
    const auto* const renderer = object->Get<SpriteRenderer>();
    return renderer ? renderer->sprite : nullptr;
}

Asset<Sprite> Item::GetInventorySprite() const { return inventorySprite ? inventorySprite : GetSceneSprite(); }
