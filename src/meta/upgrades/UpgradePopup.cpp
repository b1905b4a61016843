/*
 * Fills a popup with one window for each upgrade row, copied from a template, up to an optional
 * limit.
 */
#include "meta/upgrades/UpgradePopup.h"

#include "data/profile/ProfileContent.h"
#include "engine/data/Class.h"
#include "meta/upgrades/UpgradeWindow.h"

template class Registered<UpgradePopup>;

void UpgradePopup::Describe(Class<UpgradePopup>& table) {
    table.Base<Popup>();
    table.Field<&UpgradePopup::upgradeWindowTemplate>();
    table.Field<&UpgradePopup::upgradesParentObj>();
    table.Field<&UpgradePopup::testCountOfUpgrades>();
}

void UpgradePopup::Init() {
    upgradesParentObj->DestroyChildren();
    for (int count = 0; const auto& [id, offer] : ProfileContent::UpgradeRows()) {
        // With a limit of 2 the third row ends the loop; with 0 nothing is counted.
        if (testCountOfUpgrades > 0 && count++ == testCountOfUpgrades) break;
        CopyOf(*upgradeWindowTemplate, upgradesParentObj)->SetUpgrade(offer);
    }
    Popup::Init();
}

void UpgradePopup::Open() {
    // The list is built anew on each opening, so it follows the current rows.
    Init();
    Popup::Open();
}
