/*
 * Fills one entry of the upgrade list from its sheet row and the player's profile. SetUpgrade
 * rewrites every widget of the entry, so it can be called again after a purchase.
 */
#include "meta/upgrades/UpgradeWindow.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/main/UpgradesBalanceSheet.h"
#include "data/sheets/main/UpgradesSheet.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "engine/widgets/Image.h"
#include "ui/UIConfig.h"
#include "ui/UIManager.h"
#include "ui/widgets/Text.h"

template class Registered<UpgradeWindow>;

void UpgradeWindow::Describe(Class<UpgradeWindow>& table) {
    table.Field<&UpgradeWindow::image>();
    table.Field<&UpgradeWindow::currencyImage>();
    table.Field<&UpgradeWindow::upgradeName>();
    table.Field<&UpgradeWindow::description>();
    table.Field<&UpgradeWindow::price>();
    table.Field<&UpgradeWindow::stars>();
}

void UpgradeWindow::SetUpgrade(const UpgradesSheetData& offer) {
    // Levels count from 0, so -1 means nothing bought and makes level 0 the next. The icon lookup
    // gets that -1 as well.
    const int bought = M::PP()->GetBoughtUpgrades().Get(offer.uniqueId, -1), next = bought + 1;
    const bool isMaxed = next > offer.MaxLevel();
    object->name = offer.uniqueId;
    image->sprite = M::UI()->GameSkin()->GetIconForUpgrade(offer.uniqueId, bought);
    upgradeName->SetKey(offer.upgradeDisplayName);
    description->SetKey(isMaxed ? "ui_upgrade_maxed"
                                : M::MM()->upgradesBalanceSheet->GetUpgradeDescription(offer.upgradeId, next));
    price->SetText(isMaxed ? "" : ToText(offer.GetCost(next)));
    currencyImage->object->SetActive(!isMaxed);
    for (int level = 0; const Ref<Image>& star : stars) {
        // The parent hides the places of levels that the upgrade lacks, while the star itself
        // marks a bought one. With MaxLevel 2 and level 1 bought, three places show and two stars
        // are lit.
        star->object->Parent()->SetActive(level <= offer.MaxLevel());
        star->SetEnabled(level++ <= bought);
    }
}
