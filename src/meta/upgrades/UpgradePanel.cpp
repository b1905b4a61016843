/*
 * Fills the card of one upgrade, either with what is had and what comes next, or with a lock. Init
 * and SetLock each undo the other's view, so a card can be used again for another offer or state.
 * Init also lights the stars and remembers the last lit one, which ShowAsBought needs; it
 * therefore has to be called after the Init that counts the new level.
 */
#include "meta/upgrades/UpgradePanel.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/language/LangManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/profile/ProfileContent.h"
#include "data/sheets/main/UpgradesBalanceSheet.h"
#include "data/sheets/main/UpgradesSheet.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/controls/Button.h"
#include "presentation/audio/AudioManager.h"
#include "ui/UIConfig.h"
#include "ui/UIManager.h"
#include "ui/widgets/Text.h"

template class Registered<UpgradePanel>;

void UpgradePanel::Describe(Class<UpgradePanel>& table) {
    table.Field<&UpgradePanel::nameLabel>();
    table.Field<&UpgradePanel::description>();
    table.Field<&UpgradePanel::priceLabel>();
    table.Field<&UpgradePanel::lockLabel>();
    table.Field<&UpgradePanel::stars>();
    table.Field<&UpgradePanel::iconImage>();
    table.Field<&UpgradePanel::buyButton>();
    table.Field<&UpgradePanel::mainObjectsHolder>();
    table.Field<&UpgradePanel::lockImage>();
    table.Field<&UpgradePanel::maxedTickImage>();
    table.Field<&UpgradePanel::recommendationParent>();
    table.Field<&UpgradePanel::unlockedOnLaterEpisodeParent>();
    table.Field<&UpgradePanel::tickAnimator>();
    table.Field<&UpgradePanel::iconAnimator>();
}

void UpgradePanel::OnCreated() {
    buyButton->onClick.Subscribe(this, [this] {
        // The action is called through a copy, because a purchase can lead to a new Init, which
        // replaces _onPurchaseClick while it would still be running. An empty action is skipped.
        if (const auto action = _onPurchaseClick) action();
    });
}

void UpgradePanel::Init(const UpgradesSheetData& offer, int bought, std::function<void()> onPurchaseClick) {
    if (offer.upgradeId.empty()) DebugManager::LogError(Concat("Id of upgrade ", offer.uniqueId, " is empty."));
    _onPurchaseClick = std::move(onPurchaseClick);
    // UpgradeShopPanel finds the card of a bought upgrade by this name.
    object->name = offer.uniqueId;
    lockImage->SetActive(false);
    mainObjectsHolder->SetActive(true);

    const std::string current = M::PP()->GetCurrentSingleplayerLevel();
    // Levels count from 0, so the next level's index is also the number of levels had. With a
    // highest level of 2, bought = 0 gives next = 1: three stars, one lit. With bought = 2, next
    // is 3 and the upgrade is maxed. With bought = -1, level 0 comes next and no star is lit.
    const int next = bought + 1, maxLevel = offer.MaxLevel();
    const bool isMaxed = next > maxLevel;
    // No price is asked for beyond the highest level. The 0 that stands in for it also hides the
    // buy button below.
    const int price = isMaxed ? 0 : offer.GetCost(next);

    nameLabel->SetKey(offer.upgradeDisplayName);
    // The icon goes by the level that is had, even when that is -1, while the description and the
    // price belong to the next one.
    iconImage->sprite = M::UI()->GameSkin()->GetIconForUpgrade(offer.uniqueId, bought);
    ShowStars(maxLevel + 1, next);
    description->SetKey(isMaxed ? "ui_upgrade_maxed"
                                : M::MM()->upgradesBalanceSheet->GetUpgradeDescription(offer.upgradeId, next));
    priceLabel->SetText(ToText(price));
    buyButton->object->SetActive(price > 0);
    maxedTickImage->SetActive(isMaxed);
    recommendationParent->SetActive(!isMaxed && offer.HasRecommendationForLevel(current, bought));
    unlockedOnLaterEpisodeParent->SetActive(
        !isMaxed && offer.IsUnlockedOnEpisode(next, PlayerProfile::GetEpisodeIdFromLevelName(current)));
}

// One star stands in the middle, and two stand at the sides.
void UpgradePanel::ShowStars(int levels, int lit) {
    // The row is the number of levels, and its entries are indices into `stars`. One level uses
    // place 1, two use 0 and 2. The clamp makes more than three levels look like three.
    static const std::vector<size_t> PLACES[] = {{}, {1}, {0, 2}, {0, 1, 2}};
    // A card that is used again may still show the stars of another offer.
    for (const Ref<Object>& star : stars) star->SetActive(false);
    _lastStar = nullptr;
    int level = 0;
    for (const size_t place : PLACES[std::clamp<int>(levels, 0, std::size(PLACES) - 1)]) {
        Object& star = *stars.at(place);
        star.SetActive(true);
        Needed(star.Child("Lit")).SetActive(level < lit);
        // The level has been counted up here, so it matches on the last lit star. Of three levels
        // with two lit, that is the second. With none lit, _lastStar stays null.
        if (++level == lit) _lastStar = star.Get<Animator>();
    }
}

// Animators that are missing are passed over, among them _lastStar when no star is lit.
void UpgradePanel::ShowAsBought() {
    for (Animator* animator : {iconAnimator, tickAnimator, _lastStar})
        if (animator) animator->SetTrigger("Show");
    M::AM()->PlaySound(UISoundMarker::navbarPopupStar);
}

void UpgradePanel::SetLock(const UpgradesSheetData& offer) {
    const LevelSheetData* const level = ProfileContent::LevelRows().Find(offer.unlockLevel);
    object->name = offer.uniqueId;
    mainObjectsHolder->SetActive(false);
    lockImage->SetActive(true);
    // The number is left blank when the unlock level has no row.
    lockLabel->SetText(
        M::LANG()->ReplaceInTranslation("ui_upgrade_locked", "[level]", level ? level->NumberOnMap() : ""));
}
