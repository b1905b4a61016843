#include "meta/shop/ShopPopup.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "core/debug/DebugManager.h"
#include "data/language/LangManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/records/BoosterData.h"
#include "data/sheets/InGamePurchasesSheet.h"
#include "engine/data/Class.h"
#include "level/BoosterManager.h"
#include "map/results/BriefingPopup.h"
#include "meta/economy/CurrencyCanvas.h"
#include "meta/economy/PurchaseManager.h"
#include "meta/upgrades/UpgradeShopPanel.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"

template class Registered<ShopPopup>;

namespace {

std::string WithNumbers(std::string_view key, std::initializer_list<std::pair<const char*, int>> numbers) {
    std::string text = M::LANG()->Item(key);
    for (const auto& [name, number] : numbers) text = ReplaceAll(text, name, ToText(number));
    return text;
}

}  // namespace

void ShopPopup::Open() {
    Popup::Open();
    M::UI()->currencyCanvas->Show(true, true);
    if (ShopPanel* upgrades = Panel(ShopPanel::Type::Upgrades)) upgrades->OnPanelEnable();
}

void ShopPopup::OpenMainShopCurrency() {
    Open();
    ShowPanel(ShopPanel::Type::Main);
}

void ShopPopup::OpenUpgradesShop(int locationNumber) {
    Open();
    ShowPanel(ShopPanel::Type::Upgrades);
    M::UI()->currencyCanvas->ShowCurrenciesForUpgrades();
    auto* const upgrades = object->FindBelow<UpgradeShopPanel>(Reach::Everything);
    upgrades->Init(locationNumber, [] { M::UI()->currencyCanvas->Refresh(); });
    upgrades->ScrollToLeft();
}

void ShopPopup::Close() {
    LeaveCurrencies();
    Popup::Close();
    M::PP()->ForcedSave();
}

void ShopPopup::OnAnimationFinish() {
    Popup::OnAnimationFinish();
    HideAllPanels();
    if (ShopPanel* upgrades = Panel(ShopPanel::Type::Upgrades)) upgrades->OnPanelDisable();
}

// The map always shows them, and the briefing over it only the lives.
void ShopPopup::LeaveCurrencies() {
    CurrencyCanvas& currencies = *M::UI()->currencyCanvas;
    if (M::MM()->GetContentType() != ContentType::MapMenu) return currencies.Hide();
    if (!M::UI()->briefingPopup->isOpen) return currencies.Show(true, true);
    currencies.HighlightCurrencies({PurchaseManager::PriceCurrency::Hearts});
}

ShopPanel* ShopPopup::Panel(ShopPanel::Type type) const {
    const auto panels = object->FindAllBelow<ShopPanel>(Reach::Everything);
    const auto found = std::ranges::find(panels, type, &ShopPanel::type);
    return found == panels.end() ? nullptr : *found;
}

void ShopPopup::ShowPanel(ShopPanel::Type type) {
    HideAllPanels();
    if (ShopPanel* panel = Panel(type)) panel->Show();
}

void ShopPopup::HideAllPanels() {
    for (ShopPanel* panel : object->FindAllBelow<ShopPanel>(Reach::Everything))
        if (panel->IsOpen()) panel->Hide();
}

void ShopPopup::OpenLifesShop() {
    const MainConfig& config = *MainManager::Config;
    const bool hasNone = M::PP()->GetLifes() <= 0 && !M::PP()->HasInfiniteLifes();
    const std::string message = WithNumbers(
        "ui_lives_message", {{"[minutes]", config.retrieveLifeOvertime}, {"[most]", config.startLivesCount}});
    M::UI()->confirmationPopup->Open(nullptr, hasNone ? "notEnoughLives_Header" : "ui_lives_header", message, "ui_ok");
}

void ShopPopup::OpenBoosterShop(std::string_view boosterId) {
    const BoosterData* const booster = BoosterManager::GetBoosterData(boosterId);
    const auto& sheet = M::MM()->inGamePurchasesSheet;
    const InGamePurchasesSheetData* const bundle = booster && sheet ? sheet->GetDataOfBundleWith(boosterId) : nullptr;
    const std::optional<int> price = bundle ? ParseInt(bundle->price) : std::nullopt;
    if (!price) {
        return DebugManager::LogError(
            Concat("Trying to show popup to buy boosters ", boosterId,
                   ", but couldn't find bundle that contains only this booster in Economy Sheet."));
    }

    const int amount = PurchaseManager::DecodeContentToString(bundle->content)[booster->id];
    const int owned = M::PP()->GetPremiumCurrency();
    const std::string message =
        Concat(M::LANG()->Item(booster->description), '\n',
               WithNumbers("ui_booster_offer", {{"[amount]", amount}, {"[price]", *price}, {"[owned]", owned}}));
    if (owned < *price) return M::UI()->confirmationPopup->Open(nullptr, booster->displayName, message, "ui_ok");

    const auto buy = [booster, amount, price] {
        M::PurchaseManager()->PurchaseBooster("PurchasePanel_BoosterButton", booster->id, amount, *price);
        for (Popup* open : std::vector(M::UI()->openPopups))
            if (open) open->Refresh();
    };
    M::UI()->confirmationPopup->Open(
        buy, nullptr, booster->displayName, message, WithNumbers("ui_buy_for", {{"[price]", *price}}), "ui_cancel",
        nullptr, M::PurchaseManager()->GetSpriteForCurrency(PurchaseManager::PriceCurrency::Premium));
}
