#pragma once

#include "data/OrderedMap.h"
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

    // "CC_100" gives 100 under "CC". An entry without an amount is reported and left out.
    static OrderedMap<std::string, int> DecodeContentToString(const std::vector<std::string>& entries);
};
