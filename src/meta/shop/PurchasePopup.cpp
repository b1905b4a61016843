/*
 * Turns the confirmation popup into an offer with a picture, a price and its currency. A
 * collectible and the next level of an upgrade each have their own way in, but both take the same
 * path: ShowOffer fills the picture and the price, the inherited Open sets the texts and the
 * confirm action, and last the confirm button is adapted to whether the thing can be had now.
 * Collectibles are priced in the premium currency, upgrades in the virtual one.
 */
#include "meta/shop/PurchasePopup.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "data/language/LangManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/main/LevelSheet.h"
#include "data/sheets/main/UpgradesBalanceSheet.h"
#include "data/sheets/main/UpgradesSheet.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "meta/collectibles/Collectible.h"
#include "ui/UIConfig.h"
#include "ui/UIManager.h"
#include "ui/widgets/Image.h"
#include "ui/widgets/Skinable.h"
#include "ui/widgets/Text.h"

template class Registered<PurchasePopup>;

namespace {

using Currency = PurchaseManager::PriceCurrency;

// While the required level is not complete, the button itself tells which level is missing. A
// level without a row in the sheet leaves the number blank.
std::string ConfirmText(const Collectible& collectible) {
    if (collectible.RequiredLevelComplete()) return "PURCHASE";
    const LevelSheetData* const level = M::MM()->levelSheet->rows.Find(collectible.requiredLevel);
    return M::LANG()->ReplaceInTranslation("ui_collectibles_levelLocked", "[levelName]",
                                           level ? level->NumberOnMap() : "");
}

}  // namespace

void PurchasePopup::Describe(Class<PurchasePopup>& table) {
    table.Base<ConfirmationPopup>();
    table.Field<&PurchasePopup::image>();
    table.Field<&PurchasePopup::pricePanel>();
    table.Field<&PurchasePopup::currencyIcon>();
    table.Field<&PurchasePopup::costLabel>();
}

void PurchasePopup::Open(const Collectible& collectible, Action onConfirm) {
    ShowOffer(collectible.purchaseImage, collectible.price, Currency::Premium);
    Open(std::move(onConfirm), nullptr, collectible.collectibleName, collectible.collectibleDescription,
         ConfirmText(collectible), "CANCEL");
    // A collectible that cannot be bought still shows its price and its button, but the button
    // does not react.
    confirmButton->interactable = collectible.CanBePurchased();
}

void PurchasePopup::OpenUpgradePurchase(const UpgradesSheetData& offer, int nextLevel, Action onConfirm) {
    const std::string episode = PlayerProfile::GetEpisodeIdFromLevelName(M::PP()->GetCurrentSingleplayerLevel());
    // The episode is that of the player's current singleplayer level. A true answer is taken as
    // "still to come" and leads to the text that names the episode.
    const bool isLater = offer.IsUnlockedOnEpisode(nextLevel, episode);
    ShowOffer(M::UI()->GameSkin()->GetIconForUpgrade(offer.uniqueId, nextLevel), offer.GetCost(nextLevel),
              Currency::Virtual);
    if (isLater) {
        const int number = PlayerProfile::GetEpisodeNumberFromName(offer.GetEpisodeForLevel(nextLevel));
        Open(std::move(onConfirm), nullptr, "ui_comingSoon",
             M::LANG()->ReplaceInTranslation("ui_available_in_episode_number", "[number]", ToText(number)), "PURCHASE",
             "CANCEL");
    } else {
        Open(std::move(onConfirm), nullptr, offer.upgradeDisplayName,
             M::MM()->upgradesBalanceSheet->GetUpgradeDescription(offer.upgradeId, nextLevel), "PURCHASE", "CANCEL");
    }
    // This has to follow ShowOffer, which turns the price panel on for each offer.
    pricePanel->SetActive(!isLater);
    confirmButton->object->SetActive(!isLater);
}

void PurchasePopup::ShowOffer(Asset<Sprite> picture, int price, Currency currency) {
    // The picture is tested before it is moved from; afterwards it could no longer tell whether
    // there was one. Without a picture the image is hidden.
    image->object->SetActive(picture != nullptr);
    image->sprite = std::move(picture);
    pricePanel->SetActive(true);
    currencyIcon->sprite = M::PurchaseManager()->GetSpriteForCurrency(currency);
    costLabel->SetText(ToText(price));
}
