/*
 * Shows the upgrades of one place as cards, with a bar of stars for each episode above which
 * presents wait. Init sets the place, builds the bars and calls Refresh, which fills the cards
 * from the player's profile and shares the stars out among the bars. A click on a card goes
 * through the purchase popup and the purchase manager to OnUpgradePaid, which records the upgrade,
 * refreshes the page and plays the card's animation. While the page is shown it borrows the wheel
 * of the environment popup and gives it back in Hide.
 */
#include "meta/upgrades/UpgradeShopPanel.h"

#include <set>

#include "core/EventManager.h"
#include "core/Extensions.h"
#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "data/profile/ProfileContent.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/controls/ScrollView.h"
#include "map/overview/EnvironmentPopup.h"
#include "map/overview/LocationMarker.h"
#include "map/overview/MapManager.h"
#include "meta/economy/PurchaseManager.h"
#include "meta/shop/PurchasePopup.h"
#include "meta/upgrades/UpgradePanel.h"
#include "meta/upgrades/UpgradeProggresSlider.h"
#include "ui/UIManager.h"
#include "ui/widgets/Text.h"

template class Registered<UpgradeShopPanel>;

namespace {

int EpisodeNumberOf(std::string_view levelId) {
    return PlayerProfile::GetEpisodeNumberFromName(PlayerProfile::GetEpisodeIdFromLevelName(levelId));
}

int ReachedEpisode() { return EpisodeNumberOf(M::PP()->GetCurrentSingleplayerLevel()); }

// Those of a later episode are not even hinted at.
std::vector<const UpgradesSheetData*> OffersAt(int locationNumber) {
    // Upgrades whose level is still ahead but within a reached episode are kept, and get a locked
    // card. A location number that cannot be read matches no place. The pointers lead into the
    // sheet's rows, so they should not be kept for later.
    std::vector<const UpgradesSheetData*> offers;
    for (const auto& [id, offer] : ProfileContent::UpgradeRows())
        if (ParseInt(offer.locationNumber) == locationNumber && EpisodeNumberOf(offer.unlockLevel) <= ReachedEpisode())
            offers.push_back(&offer);
    return offers;
}

bool IsLocked(const UpgradesSheetData& offer) { return !ProfileContent::HasReached(offer.unlockLevel); }

}  // namespace

void UpgradeShopPanel::Describe(Class<UpgradeShopPanel>& table) {
    table.Base<ShopPanel>();
    table.Field<&UpgradeShopPanel::upgradePanelTemplate>();
    table.Field<&UpgradeShopPanel::upgradesScrollRect>();
    table.Field<&UpgradeShopPanel::headerText>();
    table.Field<&UpgradeShopPanel::locationPanelImage>();
    table.Field<&UpgradeShopPanel::upgradeProgressSliderTemplate>();
    table.Field<&UpgradeShopPanel::upgradeProgressSlidersContainer>();
    table.Field<&UpgradeShopPanel::onTopCanvas>();
}

void UpgradeShopPanel::Init(int locationNumber, std::function<void()> onPurchase) {
    _locationNumber = locationNumber;
    _onPurchase = std::move(onPurchase);

    const std::string location = PlayerProfile::GetLocationNameFromLocationNumber(locationNumber);
    const LocationMarker* const marker = M::UI()->mapManager->GetLocationMarkerByLocationName(location);
    headerText->SetKey(location);
    // A place without a marker on the map gets no picture.
    locationPanelImage->sprite = marker ? marker->locationPreviewSprite : nullptr;
    // The bars have to stand before Refresh, which shares the stars out among them.
    SetUpgradeProgressSliders(location);
    Refresh();
}

void UpgradeShopPanel::ScrollToLeft() {
    StartRoutine(Extensions::ScrollToNormalizedPositionHorizontal(upgradesScrollRect, 0));
}

void UpgradeShopPanel::Show() {
    ShopPanel::Show();
    // A second Show without a Hide must not run on: it would remember onTopCanvas as the wheel's
    // home.
    if (_originalEnviroPopupParent) return;
    Object& wheel = *M::UI()->enviroPopup->object;
    _originalEnviroPopupParent = wheel.Parent();
    _originalEnviroPopupIndex = wheel.SiblingIndex();
    wheel.SetParent(onTopCanvas);
}

// The wheel goes first: hidden with the page, it would begin anew, and stay out of sight.
void UpgradeShopPanel::Hide() {
    // The exchange forgets the parent, so another Hide leaves the wheel alone and the next Show
    // can borrow it again.
    if (Object* const parent = std::exchange(_originalEnviroPopupParent, nullptr)) {
        Object& wheel = *M::UI()->enviroPopup->object;
        wheel.SetParent(parent);
        // The index counts among the children of the old parent, so it is set after the wheel is
        // back there.
        wheel.SetSiblingIndex(_originalEnviroPopupIndex);
    }
    ShopPanel::Hide();
}

// A bar for every episode that the player has come to. A place may have several chapters of one.
void UpgradeShopPanel::SetUpgradeProgressSliders(const std::string& location) {
    upgradeProgressSlidersContainer->DestroyChildren();
    _upgradeProgressSliders.clear();
    std::set<std::string> episodes;
    for (const std::string& episode : PlayerProfile::GetEpisodesOnLocation(location)) {
        const int stars = PlayerProfile::GetMaxUpgradeStarsForEpisode(episode, location);
        // An episode without stars gets no bar, which also keeps SetProgress from dividing by 0.
        if (stars <= 0 || PlayerProfile::GetEpisodeNumberFromName(episode) > ReachedEpisode()) continue;
        // insert tells whether the episode is new; one that is named again for another chapter is
        // skipped.
        if (!episodes.insert(episode).second) continue;
        auto* const bar = CopyOf(*upgradeProgressSliderTemplate, upgradeProgressSlidersContainer);
        bar->Init(episode, stars);
        _upgradeProgressSliders.push_back(bar);
    }
}

// The cards stay from one refresh to the next, and with them the focus and what still moves.
void UpgradeShopPanel::Refresh() {
    const std::vector<const UpgradesSheetData*> offers = OffersAt(_locationNumber);
    // Cards are added but never removed. With five cards and three offers, the last two are hidden
    // in the loop below.
    while (_upgradePanels.size() < offers.size())
        _upgradePanels.push_back(CopyOf(*upgradePanelTemplate, upgradesScrollRect->content));
    int stars = 0;
    for (size_t index = 0; index < _upgradePanels.size(); ++index) {
        UpgradePanel& panel = *_upgradePanels[index];
        panel.object->SetActive(index < offers.size());
        if (index >= offers.size()) continue;
        const UpgradesSheetData& offer = *offers[index];
        if (IsLocked(offer)) {
            panel.SetLock(offer);
            continue;
        }
        const int bought = M::PP()->GetBoughtUpgrades().Get(offer.uniqueId, -1);
        // The id and the level are captured by value, as the offer's row may be gone by the time
        // of the click.
        panel.Init(offer, bought, [this, id = offer.uniqueId, bought] { OnUpgradePanelClicked(id, bought + 1); });
        // Levels count from 0, so a highest level of 2 stands for three stars, and -1 for none.
        // Locked upgrades add nothing.
        stars += bought + 1;
    }
    FillBars(stars);
}

// Bars fill in the order in which they were made: 8 stars for goals of 6 and 3 show as 6/6 and
// 2/3.
void UpgradeShopPanel::FillBars(int stars) {
    std::vector<int> needs;
    for (const Ref<UpgradeProggresSlider>& bar : _upgradeProgressSliders) needs.push_back(bar->GetMaxValue());
    const std::vector<int> shares = UpgradeProggresSlider::ShareOut(stars, needs);
    for (size_t index = 0; index < shares.size(); ++index) _upgradeProgressSliders[index]->SetProgress(shares[index]);
}

// The worksheet may have been read again since the card was made.
void UpgradeShopPanel::OnUpgradePanelClicked(const std::string& uniqueId, int level) {
    const UpgradesSheetData* const offer = ProfileContent::UpgradeRows().Find(uniqueId);
    if (!offer) return;
    // The price is read together with the offer that the popup shows, so the player pays that
    // amount even if the sheet changes before the answer. Nothing is recorded until the purchase
    // manager calls back.
    M::UI()->PurchasePopup->OpenUpgradePurchase(*offer, level, [this, uniqueId, level, price = offer->GetCost(level)] {
        M::PurchaseManager()->PurchaseUpgrade("UpgradeShopPanel", Concat(uniqueId, "_lvl_", level), price,
                                              [=, this] { OnUpgradePaid(uniqueId, level); });
    });
}

void UpgradeShopPanel::OnUpgradePaid(const std::string& uniqueId, int level) {
    // The purchase is recorded first, because Refresh reads the bought levels from the profile.
    M::PP()->BuyUpgrade(uniqueId);
    M::EM()->OnUpgradeBought(uniqueId, level);
    if (_onPurchase) _onPurchase();
    Refresh();
    // This comes after Refresh, which has lit the new star and given the cards their names. Before
    // it, the animation would play on the star of the level below.
    for (const Ref<UpgradePanel>& panel : _upgradePanels)
        if (panel->object->name == uniqueId) panel->ShowAsBought();
}

// Reaches the cards and the bars that exist at the time of the call, but not the borrowed wheel,
// which hangs under onTopCanvas.
void UpgradeShopPanel::ToggleAnimations(bool show) {
    for (const Ref<Object>& moving : {upgradesScrollRect->content, upgradeProgressSlidersContainer})
        for (Animator* animator : moving->FindAllBelow<Animator>(Reach::Everything)) animator->SetEnabled(show);
}
