#include "meta/shop/BundlesPanel.h"

#include "core/M.h"
#include "data/records/BoosterData.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "engine/widgets/controls/ScrollView.h"
#include "engine/widgets/controls/Toggle.h"
#include "level/BoosterManager.h"
#include "meta/economy/CurrencyCanvas.h"
#include "meta/economy/PurchaseManager.h"
#include "meta/economy/RewardManager.h"
#include "meta/shop/BundleObject.h"
#include "ui/UIManager.h"
#include "ui/widgets/Button.h"

template class Registered<BundlesPanel>;

namespace {

constexpr auto SOURCE = "ShopPopup";

struct TileKind {
    const char* type;  // of the row
    const char* field;
    Ref<BundleObject> BundlesPanel::*original;
};
constexpr TileKind TILE_KINDS[] = {
    {"currency", "currencyBundleTemplate", &BundlesPanel::currencyBundleTemplate},
    {"kit", "kitBundleTemplate", &BundlesPanel::kitBundleTemplate},
    {"booster", "boosterBundleTemplate", &BundlesPanel::boosterBundleTemplate},
};

}  // namespace

void BundlesPanel::Describe(Class<BundlesPanel>& table) {
    table.Base<ShopPanel>();
    for (const TileKind& kind : TILE_KINDS) table.Field(kind.field, kind.original);
    table.Field<&BundlesPanel::moreOffersTemplate>();
    table.Field<&BundlesPanel::columnTemplate>();
    table.Field<&BundlesPanel::scrollView>();
    table.Field<&BundlesPanel::currencyToggle>();
    table.Field<&BundlesPanel::boostersToggle>();
    table.Field<&BundlesPanel::togglesParent>();
    table.Field<&BundlesPanel::outOfCurrencyLabel>();
    table.Field<&BundlesPanel::moneyNote>();
    table.Field<&BundlesPanel::helpersNote>();
    table.Field<&BundlesPanel::showingBundlesInterval>();
}

void BundlesPanel::OnFirstFrame() {
    currencyToggle->onChanged.Subscribe(this, [this](bool on) {
        if (on) OpenCurrencies();
    });
    boostersToggle->onChanged.Subscribe(this, [this](bool on) {
        if (on) OpenBoosters();
    });
}

void BundlesPanel::OpenCurrencies() { Present(SelectedToggle::Currency, _offers.emplace().Currencies(false)); }

void BundlesPanel::OpenAllOffers() { Present(SelectedToggle::Currency, _offers.emplace().Currencies(true)); }

void BundlesPanel::OpenBoosters() { Present(SelectedToggle::Boosters, _offers.emplace().Boosters()); }

void BundlesPanel::OpenOutOfCurrency() { Present(SelectedToggle::None, _offers.emplace().ForWhoLacks(0)); }

void BundlesPanel::ShowBalances() const {
    if (_selectedToggle == SelectedToggle::Boosters) {
        M::UI()->currencyCanvas->ShowSimple({PurchaseManager::PriceCurrency::Premium});
    } else {
        M::UI()->currencyCanvas->Show(true, true);
    }
}

void BundlesPanel::Hide() {
    ShopPanel::Hide();
    Clear();
    _selectedToggle = SelectedToggle::None;
}

void BundlesPanel::Present(SelectedToggle toggle, const ShopOffers::Page& page) {
    Clear();
    _selectedToggle = toggle;
    togglesParent->SetActive(toggle != SelectedToggle::None);
    outOfCurrencyLabel->SetActive(toggle == SelectedToggle::None);
    moneyNote->SetActive(toggle != SelectedToggle::Boosters);
    helpersNote->SetActive(toggle == SelectedToggle::Boosters);
    currencyToggle->SetOnSilently(toggle == SelectedToggle::Currency);
    boostersToggle->SetOnSilently(toggle == SelectedToggle::Boosters);
    boostersToggle->object->SetActive(!_offers->Boosters().empty());
    ShowBalances();

    for (const ShopOffers::Column& column : page) {
        Object* const place = columnTemplate->Copy(scrollView->content);
        for (const BundleData* bundle : column) Guard([&] { AddTile(*place, bundle); });
    }
    scrollView->ScrollToStart();
    StartRoutine(ShowBundlesDelayed());
}

void BundlesPanel::AddTile(Object& column, const BundleData* bundle) {
    if (!bundle) {
        BundleObject* const more = CopyOf(*moreOffersTemplate, &column);
        more->buyButton->onClick.Subscribe(this, &BundlesPanel::OpenAllOffers);
        return _currentBundleObjects.push_back(more);
    }
    const auto kind = std::ranges::find(TILE_KINDS, bundle->type, &TileKind::type);
    BundleObject* const tile = CopyOf(*(this->*kind->original), &column);
    tile->object->name = bundle->id;
    tile->Init(*bundle, [this, bundle, tile] { Buy(*bundle, *tile); });
    _currentBundleObjects.push_back(tile);
}

Routine BundlesPanel::ShowBundlesDelayed() {
    for (size_t shown = 0; shown < _currentBundleObjects.size(); ++shown) {
        _currentBundleObjects[shown]->Show();
        co_await RealSeconds(showingBundlesInterval);
    }
}

// Once for a double click.
void BundlesPanel::Buy(const BundleData& bundle, const BundleObject& tile) {
    if (_purchase.IsSecond()) return;
    const std::vector<PlayerReward> goods = Purchase(bundle);
    if (goods.empty()) return OpenOutOfCurrency();
    M::RewardManager()->AnimateRewards(goods, tile.object->Position());
    M::UI()->currencyCanvas->Refresh();
    for (const Ref<BundleObject>& each : _currentBundleObjects) each->Refresh();
    if (_selectedToggle == SelectedToggle::None) OpenBoosters();
}

// Nothing for who has too few diamonds.
std::vector<PlayerReward> BundlesPanel::Purchase(const BundleData& bundle) {
    PurchaseManager& till = *M::PurchaseManager();
    if (bundle.type == "kit") return till.PurchaseKit(SOURCE, bundle);
    if (bundle.type == "currency") return till.PurchaseCurrency(SOURCE, bundle);

    std::vector<PlayerReward> boosters;
    for (const auto& [id, amount] : bundle.amounts)
        if (till.PurchaseBooster(SOURCE, id, amount, static_cast<int>(*bundle.cost)))
            boosters.emplace_back(BoosterManager::GetBoosterData(id)->icon, ToText(amount), RewardType::Booster);
    return boosters;
}

void BundlesPanel::Clear() {
    StopAllRoutines();
    scrollView->content->DestroyChildren();
    _currentBundleObjects.clear();
}
