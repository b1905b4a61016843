#include "meta/shop/PurchasePopup.h"

#include "data/sheets/UpgradesSheet.h"
#include "engine/data/Class.h"
#include "meta/collectibles/Collectible.h"

template class Registered<PurchasePopup>;

void PurchasePopup::Open(const Collectible& collectible, Action onConfirm) {
    Open(std::move(onConfirm), nullptr, collectible.collectibleName, collectible.collectibleDescription, "PURCHASE",
         "CANCEL");
}

void PurchasePopup::OpenUpgradePurchase(const UpgradesSheetData& offer, int /*nextLevel*/, Action onConfirm) {
    Open(std::move(onConfirm), nullptr, offer.upgradeDisplayName, "", "PURCHASE", "CANCEL");
}
