#pragma once

#include "ui/Popup.h"

// The shop of bundles and currencies.
class ShopPopup : public Popup {
public:
    void OpenMainShopCurrency();
    void OpenLifesShop();                              // tells how lives come back
    void OpenBoosterShop(std::string_view boosterId);  // offers the smallest bundle of it for diamonds
    void OpenUpgradesShop(std::string_view episodeId, int locationNumber, Popup* source);
};
