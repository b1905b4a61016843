#pragma once

#include "data/OrderedMap.h"
#include "engine/scene/Component.h"

// Sells what the InGamePurchases worksheet lists.
class PurchaseManager : public Component {
public:
    // "CC_100" gives 100 under "CC". An entry without an amount is reported and left out.
    static OrderedMap<std::string, int> DecodeContentToString(const std::vector<std::string>& entries);
};
