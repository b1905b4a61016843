#pragma once

#include "meta/shop/ShopPanel.h"
#include "ui/Popup.h"

// The shop. Each way in opens it on one of the panels below it.
class ShopPopup : public Popup {
public:
    void Open() override;
    void OpenMainShopCurrency();
    void OpenLifesShop();                              // tells how lives come back
    void OpenBoosterShop(std::string_view boosterId);  // offers the smallest bundle of it for diamonds
    void OpenUpgradesShop(int locationNumber);

    using Popup::Close;
    void Close() override;
    void OnAnimationFinish() override;  // the panels stay until it is out of sight

private:
    ShopPanel* Panel(ShopPanel::Type type) const;
    void ShowPanel(ShopPanel::Type type);  // in place of the others
    void HideAllPanels();
    static void LeaveCurrencies();
};
