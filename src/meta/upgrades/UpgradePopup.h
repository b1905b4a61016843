#pragma once

#include "ui/Popup.h"

class UpgradeWindow;

// The upgrades of all places in one list, which sells none of them. The developer panel opens it.
class UpgradePopup : public Popup {
public:
    using Popup::Open;
    void Init() override;
    void Open() override;

    Ref<UpgradeWindow> upgradeWindowTemplate;
    Ref<Object> upgradesParentObj;
    int testCountOfUpgrades = 0;  // how many are listed; 0: all

    static void Describe(Class<UpgradePopup>& table);
};
