/*
 * Runs the shop popup, which shows one of three panels at a time: the bundles, the upgrades of a
 * place, or a single item. Each way in opens the popup, swaps the panel and then fills it, while
 * the currency display is set to suit. The single item reports back through the callbacks made in
 * Answers, which close the shop or lead on to the currencies. The panels are hidden when the
 * animation has finished, not in Close.
 */
#include "meta/shop/ShopPopup.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"
#include "map/results/BriefingPopup.h"
#include "meta/economy/CurrencyCanvas.h"
#include "meta/shop/BundlesPanel.h"
#include "meta/shop/PurchasePanel.h"
#include "meta/upgrades/UpgradeShopPanel.h"
#include "ui/UIManager.h"

template class Registered<ShopPopup>;

void ShopPopup::Describe(Class<ShopPopup>& table) {
    table.Base<Popup>();
    table.Field<&ShopPopup::mainPanel>();
    table.Field<&ShopPopup::upgradesPanel>();
    table.Field<&ShopPopup::singleItemPanel>();
    table.Field<&ShopPopup::leaveButton>();
    table.Operation("OpenMainShopBoosters", &ShopPopup::OpenMainShopBoosters);
}

void ShopPopup::OnFirstFrame() {
    Popup::OnFirstFrame();
    M::UI()->briefingBoosterPurchasePopup = singleItemPanel;
}

void ShopPopup::Open() {
    Popup::Open();
    if (upgradesPanel) upgradesPanel->OnPanelEnable();
}

// The popup opens before the panel is swapped, so callers can fill a panel that is already
// showing.
void ShopPopup::OpenWith(ShopPanel& panel) {
    Open();
    ShowPanel(panel);
}

void ShopPopup::OpenMainShopCurrency() {
    OpenWith(*mainPanel);
    mainPanel->OpenCurrencies();
}

void ShopPopup::OpenMainShopBoosters() {
    OpenWith(*mainPanel);
    mainPanel->OpenBoosters();
}

void ShopPopup::OpenBoosterShop(const std::string& boosterId) {
    SetOnTop();
    ShowSingleItem().InitBooster(boosterId, Answers());
}

void ShopPopup::OpenLifesShop() { ShowSingleItem().InitLife(MainManager::Config->lifeCost, Answers()); }

void ShopPopup::OpenUpgradesShop(int locationNumber) {
    OpenWith(*upgradesPanel);
    M::UI()->currencyCanvas->ShowCurrenciesForUpgrades();
    // The callback runs after each paid upgrade and brings the shown balances up to date.
    upgradesPanel->Init(locationNumber, [] { M::UI()->currencyCanvas->Refresh(); });
    upgradesPanel->ScrollToLeft();
}

// The popups beneath put the currencies as they need them.
void ShopPopup::Close() {
    CurrencyCanvas& currencies = *M::UI()->currencyCanvas;
    M::MM()->GetContentType() == ContentType::MapMenu ? currencies.Show(true, true) : currencies.Hide();
    Popup::Close();
    M::PP()->ForcedSave();
}

// The panels stay until it is out of sight.
void ShopPopup::OnAnimationFinish() {
    Popup::OnAnimationFinish();
    HideAllPanels();
    if (upgradesPanel) upgradesPanel->OnPanelDisable();
}

// Another popup may have changed the currency display meanwhile, so the open panel sets it again.
void ShopPopup::OnViewReturn() {
    Popup::OnViewReturn();
    if (upgradesPanel && upgradesPanel->IsOpen()) M::UI()->currencyCanvas->ShowCurrenciesForUpgrades();
    if (mainPanel && mainPanel->IsOpen()) mainPanel->ShowBalances();
}

PurchasePanel& ShopPopup::ShowSingleItem() {
    OpenWith(*singleItemPanel);
    M::UI()->currencyCanvas->HighlightCurrencies({PurchaseManager::PriceCurrency::Premium});
    return *singleItemPanel;
}

PurchasePanel::Answers ShopPopup::Answers() {
    const auto leave = [this] { CloseIfListed(); };
    // The shop is already open here, so the panel is swapped without another Open. This hides the
    // purchase panel while its own callback is running, which works because PurchasePanel::Answer
    // calls a copy.
    const auto getDiamonds = [this] {
        ShowPanel(*mainPanel);
        mainPanel->OpenCurrencies();
    };
    return {.purchased = leave, .failed = getDiamonds, .close = leave};
}

void ShopPopup::ShowPanel(ShopPanel& panel) {
    // Hiding comes first, so that a panel which is already open ends up shown and not hidden.
    HideAllPanels();
    panel.Show();
    // The single item has a close button of its own.
    leaveButton->SetActive(&panel != singleItemPanel);
}

void ShopPopup::HideAllPanels() {
    // Hide runs only on panels that are open, since an override may do more than switch the object
    // off. A panel that is not set is skipped.
    for (ShopPanel* panel : {static_cast<ShopPanel*>(mainPanel), static_cast<ShopPanel*>(upgradesPanel),
                             static_cast<ShopPanel*>(singleItemPanel)})
        if (panel && panel->IsOpen()) panel->Hide();
}
