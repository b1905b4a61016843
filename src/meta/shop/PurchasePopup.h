#pragma once

#include "meta/economy/PurchaseManager.h"
#include "ui/popups/ConfirmationPopup.h"

class Collectible;
struct UpgradesSheetData;

// Shows one thing in a large picture with its price, and asks whether to buy it. It sells nothing itself.
class PurchasePopup : public ConfirmationPopup {
public:
    using ConfirmationPopup::Open;

    void Open(const Collectible& collectible, Action onConfirm);
    void OpenUpgradePurchase(const UpgradesSheetData& offer, int nextLevel, Action onConfirm);  // levels count from 0

    Ref<Image> image;
    Ref<Object> pricePanel;  // hidden with the confirm button while the thing is still to come
    Ref<Image> currencyIcon;
    Ref<Root::Text> costLabel;

    static void Describe(Class<PurchasePopup>& table);

private:
    void ShowOffer(Asset<Sprite> picture, int price, PurchaseManager::PriceCurrency currency);
};
