#pragma once

#include "meta/shop/PurchasePanel.h"
#include "ui/Popup.h"

class BundlesPanel;
class UpgradeShopPanel;

// The shop. Each way in opens it on one of its panels.
class ShopPopup : public Popup {
public:
    void Open() override;
    void OpenMainShopCurrency();
    void OpenMainShopBoosters();
    void OpenBoosterShop(const std::string& boosterId);
    void OpenLifesShop();
    void OpenUpgradesShop(int locationNumber);

    using Popup::Close;
    void Close() override;
    void OnAnimationFinish() override;
    void OnViewReturn() override;

    Ref<BundlesPanel> mainPanel;
    Ref<UpgradeShopPanel> upgradesPanel;
    Ref<PurchasePanel> singleItemPanel;
    Ref<Object> leaveButton;  // of the panels that fill the screen

    static void Describe(Class<ShopPopup>& table);

protected:
    void OnFirstFrame() override;

private:
    PurchasePanel& ShowSingleItem();
    PurchasePanel::Answers Answers();
    void OpenWith(ShopPanel& panel);
    void ShowPanel(ShopPanel& panel);  // in place of the others
    void HideAllPanels();
};
