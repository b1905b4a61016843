#include "world/items/Item.h"

#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"

template class Registered<Item>;

void Item::Describe(Class<Item>& table) {
    table.Field("type", &Item::type);
    table.Field("inventorySprite", &Item::inventorySprite);
    table.Field("consumeAnimation", &Item::consumeAnimation);
}

Asset<Sprite> Item::GetSceneSprite() const {
    const auto* const renderer = object->Get<SpriteRenderer>();
    return renderer ? renderer->sprite : nullptr;
}

Asset<Sprite> Item::GetInventorySprite() const { return inventorySprite ? inventorySprite : GetSceneSprite(); }
