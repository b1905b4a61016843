#include "meta/collectibles/Collectible.h"

#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"

template class Registered<Collectible>;

void Collectible::Describe(Class<Collectible>& table) {
    table.Field("collectibleName", &Collectible::collectibleName);
    table.Field("collectibleDescription", &Collectible::collectibleDescription);
    table.Field("price", &Collectible::price);
    table.Field("requiredLevel", &Collectible::requiredLevel);
    table.Field("purchaseImage", &Collectible::purchaseImage);
}

bool Collectible::RequiredLevelComplete() const {
    return !M::PP()->GetLevelData(requiredLevel) || M::PP()->IsLevelCompleted(requiredLevel);
}

bool Collectible::IsAffordable() const { return M::PP()->GetPremiumCurrency() >= price; }
bool Collectible::Purchased() const { return M::PP()->GetPurchasedCollectibles().Contains(object->name); }
