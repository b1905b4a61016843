#pragma once

#include "ui/popups/ConfirmationPopup.h"

class Collectible;
struct UpgradesSheetData;

// Shows one thing in a large picture with its price, and asks whether to buy it. It sells nothing itself.
class PurchasePopup : public ConfirmationPopup {
public:
    using ConfirmationPopup::Open;

    void Open(const Collectible& collectible, Action onConfirm);
    void OpenUpgradePurchase(const UpgradesSheetData& offer, int nextLevel, Action onConfirm);  // levels count from 0
};
