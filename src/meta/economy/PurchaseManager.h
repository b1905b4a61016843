#pragma once

#include "data/OrderedMap.h"
#include "engine/base/Event.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Sprite;

// Sells what the InGamePurchases worksheet lists.
class PurchaseManager : public Component {
public:
    enum class PriceCurrency { None, Hearts, Premium, Virtual };

    Asset<Sprite> GetSpriteForCurrency(PriceCurrency currency) const;
    Asset<Sprite> GetBrokenHeartSprite() const;               // the price of a life
    int GetPriceToKeepPlaying(int alreadyBoughtCount) const;  // rises with every purchase in a level

    // For diamonds. False, and nothing changes, when the player has too few.
    bool PurchaseBooster(const std::string& source, const std::string& boosterId, int amount, int price);

    // Source, kind, id, amount, currency code and price, for a store or analytics service to listen to.
    Event<std::string, std::string, std::string, int, std::string, float> ItemPurchased;

    // "CC_100" gives 100 under "CC". An entry without an amount is reported and left out.
    static OrderedMap<std::string, int> DecodeContentToString(const std::vector<std::string>& entries);
};
