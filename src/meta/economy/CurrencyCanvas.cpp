#include "meta/economy/CurrencyCanvas.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"
#include "engine/widgets/Canvas.h"
#include "input/SelectableObject.h"
#include "meta/economy/Lives.h"
#include "meta/shop/ShopPopup.h"
#include "ui/UIManager.h"
#include "ui/widgets/Skinable.h"

template class Registered<CurrencyCanvas>;

namespace {

bool Names(const CurrencyCanvas::Currencies& currencies, PurchaseManager::PriceCurrency currency) {
    return std::ranges::count(currencies, currency) > 0;
}

// A reward and an advert lie above the shop, which would open unseen beneath them.
void OpenShop(void (ShopPopup::*page)()) {
    const UIManager& ui = *M::UI();
    const Object& shop = *ui.shopPopup->object;
    const bool isCovered = std::ranges::any_of(ui.openPopups, [&](const Popup* open) {
        if (!open || !open->blockGameplayControl) return false;
        return open->object->Parent() != shop.Parent() || open->object->SiblingIndex() > shop.SiblingIndex();
    });
    if (!isCovered) (*ui.shopPopup.*page)();
}

void WriteBalance(Object& counter, int balance) {
    Ref<Text>(counter.FindBelow<Text>(Reach::Everything))->SetText(ToText(balance));
}

}  // namespace

void CurrencyCanvas::Describe(Class<CurrencyCanvas>& table) {
    table.Field<&CurrencyCanvas::popups>();
    table.Field<&CurrencyCanvas::onTopCanvas>();
    table.Field<&CurrencyCanvas::fullCanvasParent>();
    table.Field<&CurrencyCanvas::livesObject>();
    table.Field<&CurrencyCanvas::virtualCurrencyObject>();
    table.Field<&CurrencyCanvas::premiumCurrencyObject>();
    table.Field<&CurrencyCanvas::simpleCanvasParent>();
    table.Field<&CurrencyCanvas::simpleVirtualPanel>();
    table.Field<&CurrencyCanvas::simplePremiumPanel>();
    table.Field<&CurrencyCanvas::livesCountText>();
    table.Field<&CurrencyCanvas::livesTimerText>();
    table.Field<&CurrencyCanvas::heartsIcon>();
    table.Field<&CurrencyCanvas::addButton>();
    table.Operation("OnLifesButtonClick", [](CurrencyCanvas&) { OpenShop(&ShopPopup::OpenLifesShop); });
    table.Operation("OnAddClick", [](CurrencyCanvas&) { OpenShop(&ShopPopup::OpenMainShopCurrency); });
}

void CurrencyCanvas::OnFirstFrame() { M::EM()->TimeRefreshed.Subscribe(this, &CurrencyCanvas::Refresh); }

void CurrencyCanvas::Show(bool showAddButton, bool showOnTop) {
    if (addButton) addButton->SetActive(showAddButton);
    Present(*fullCanvasParent, showOnTop);
}

void CurrencyCanvas::HighlightCurrencies(const Currencies& currencies) {
    using enum PurchaseManager::PriceCurrency;
    if (!C::IF_ENABLE_FREE_TO_PLAY) return;
    Show(true, false);
    if (Names(currencies, Hearts)) livesObject->SetParent(onTopCanvas);
    if (Names(currencies, Virtual)) virtualCurrencyObject->SetParent(onTopCanvas);
    if (Names(currencies, Premium)) premiumCurrencyObject->SetParent(onTopCanvas);
}

void CurrencyCanvas::ShowCurrenciesForUpgrades() {
    using enum PurchaseManager::PriceCurrency;
    HighlightCurrencies({Premium, Virtual, Hearts});
}

void CurrencyCanvas::ShowSimple(const Currencies& currencies) {
    simpleVirtualPanel->SetActive(Names(currencies, PurchaseManager::PriceCurrency::Virtual));
    simplePremiumPanel->SetActive(Names(currencies, PurchaseManager::PriceCurrency::Premium));
    Present(*simpleCanvasParent, true);
}

void CurrencyCanvas::Hide() {
    GatherCounters();
    Needed(object->Get<Canvas>()).SetEnabled(false);
}

void CurrencyCanvas::OfferTo(InputView& view) const {
    view.AddSlotsToView(onTopCanvas->FindAllBelow<SelectableObject>());
    const bool isCovered = view.object->IsWithin(popups) && object->SiblingIndex() < popups->SiblingIndex();
    if (!isCovered) view.AddSlotsToView(object->FindAllBelow<SelectableObject>());
}

void CurrencyCanvas::Present(Object& panel, bool onTop) {
    if (!C::IF_ENABLE_FREE_TO_PLAY) return;
    GatherCounters();
    for (const Ref<Object>& each : {fullCanvasParent, simpleCanvasParent}) each->SetActive(each == &panel);
    object->SetAsLastSibling();
    object->SetSiblingIndex(popups->SiblingIndex() + onTop);
    Needed(object->Get<Canvas>()).SetEnabled(true);
    Refresh();
}

void CurrencyCanvas::GatherCounters() {
    for (const Ref<Object>& counter : {livesObject, virtualCurrencyObject, premiumCurrencyObject})
        if (counter->Parent() != fullCanvasParent) counter->SetParent(fullCanvasParent);
}

void CurrencyCanvas::Refresh() {
    if (!C::IF_ENABLE_FREE_TO_PLAY || !M::PP()) return;
    for (const Ref<Object>& counter : {virtualCurrencyObject, simpleVirtualPanel})
        WriteBalance(*counter, M::PP()->GetVirtualCurrency());
    for (const Ref<Object>& counter : {premiumCurrencyObject, simplePremiumPanel})
        WriteBalance(*counter, M::PP()->GetPremiumCurrency());
    StopAllRoutines();
    StartRoutine(KeepLives());
}

// The balances are left alone here: a reward that is on its way is counted when it lands.
Routine CurrencyCanvas::KeepLives() {
    while (M::PP()) {
        Lives::CatchUp();
        ShowLives();
        co_await RealSeconds(.25f);
    }
}

void CurrencyCanvas::ShowLives() {
    const bool isInfinite = M::PP()->HasInfiniteLifes();
    const std::optional<Duration> wait = Lives::Countdown();
    heartsIcon->SetSkinType(isInfinite ? Root::ImageSkinType::F2PInfiniteLife : Root::ImageSkinType::F2PLife);
    livesCountText->SetText(isInfinite ? "" : ToText(M::PP()->GetLifes()));
    livesTimerText->SetText(wait ? Duration::FromSeconds(std::ceil(wait->TotalSeconds())).ClockText() : "MAX");
}

Vec3 CurrencyCanvas::GetVirtualCurrencyPosition() const { return virtualCurrencyObject->Position(); }
Vec3 CurrencyCanvas::GetPremiumCurrencyObjectPosition() const { return premiumCurrencyObject->Position(); }
Vec3 CurrencyCanvas::GetPlayerLivesObjectPosition() const { return livesObject->Position(); }
