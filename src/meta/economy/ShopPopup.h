#pragma once

#include "ui/Popup.h"

// The shop of bundles and currencies.
class ShopPopup : public Popup {
public:
    void OpenMainShopCurrency();
};
