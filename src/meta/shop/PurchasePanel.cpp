#include "meta/shop/PurchasePanel.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "core/debug/DebugManager.h"
#include "data/language/LangManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/records/BoosterData.h"
#include "engine/data/Class.h"
#include "level/BoosterManager.h"
#include "meta/economy/CurrencyCanvas.h"
#include "meta/economy/Lives.h"
#include "meta/economy/PurchaseManager.h"
#include "meta/shop/ShopOffers.h"
#include "presentation/hud/BoosterObject.h"
#include "ui/UIManager.h"
#include "ui/widgets/Button.h"
#include "ui/widgets/Skinable.h"
#include "ui/widgets/Text.h"

template class Registered<PurchasePanel>;

void PurchasePanel::Describe(Class<PurchasePanel>& table) {
    table.Base<ShopPanel>();
    table.Field<&PurchasePanel::header>();
    table.Field<&PurchasePanel::purchaseDescription>();
    table.Field<&PurchasePanel::countText>();
    table.Field<&PurchasePanel::boosterObject>();
    table.Field<&PurchasePanel::lifeObject>();
    table.Field<&PurchasePanel::lifeImage>();
    table.Field<&PurchasePanel::lifeCountText>();
    table.Field<&PurchasePanel::purchaseButton>();
    table.Field<&PurchasePanel::watchAdButton>();
    table.Field<&PurchasePanel::closeButton>();
}

void PurchasePanel::OnFirstFrame() {
    purchaseButton->onClick.Subscribe(this, &PurchasePanel::OnPurchaseButtonClick);
    watchAdButton->onClick.Subscribe(this, &PurchasePanel::OnWatchAdButtonClick);
    closeButton->onClick.Subscribe(this, [this] { Answer(_answers.close); });
}

void PurchasePanel::InitBooster(const std::string& boosterId, Answers answers) {
    const BoosterData& booster = *BoosterManager::GetBoosterData(boosterId);
    const auto& sheet = M::MM()->inGamePurchasesSheet;
    const InGamePurchasesSheetData* const row = sheet ? sheet->GetDataOfBundleWith(boosterId) : nullptr;
    if (!row)
        DebugManager::LogError(Concat("Trying to show popup to buy boosters ", boosterId,
                                      ", but couldn't find bundle that contains only this booster in Economy Sheet."));
    const std::optional<BundleData> bundle = row ? std::optional<BundleData>(*row) : std::nullopt;
    const std::optional<int> price =
        bundle && bundle->cost ? std::optional(static_cast<int>(*bundle->cost)) : std::nullopt;
    const int count = bundle ? bundle->amounts.Get(boosterId, 0) : 0;

    Offer(true, price, std::move(answers));
    header->SetKey(booster.displayName);
    purchaseDescription->SetKey(booster.description);
    boosterObject->Init(boosterId, nullptr, {.countBox = true, .plus = true});
    countText->object->SetActive(price.has_value());
    countText->SetText(Concat(M::LANG()->Item("ui_buy"), ' ', count));
    _purchase = [=] {
        return M::PurchaseManager()->PurchaseBooster("PurchasePanel_BoosterButton", boosterId, count, *price);
    };
}

void PurchasePanel::InitLife(int cost, Answers answers) {
    const PlayerProfile& profile = *M::PP();
    const bool isInfinite = profile.HasInfiniteLifes();
    const bool hasNone = profile.GetLifes() <= 0 && !isInfinite;

    Offer(false, hasNone ? std::optional(cost) : std::nullopt, std::move(answers));
    header->SetKey(hasNone ? "ui_outOfLives" : "ui_livesCapHeader");
    lifeImage->SetSkinType(isInfinite ? Root::ImageSkinType::F2PInfiniteLife : Root::ImageSkinType::F2PLife);
    lifeCountText->SetText(isInfinite ? "" : ToText(profile.GetLifes()));
    countText->object->SetActive(hasNone);
    countText->SetKey("ui_one_life");
    watchAdButton->object->SetActive(hasNone && profile.GetLivesAdsToday() < MainManager::Config->dailyLivesAdsLimit);
    _purchase = [cost] { return M::PurchaseManager()->PurchaseLives("PurchasePanel_LifeButton", 1, cost); };
    StartRoutine(LifeTimer());
}

void PurchasePanel::Hide() {
    StopAllRoutines();
    ShopPanel::Hide();
}

void PurchasePanel::Offer(bool isBooster, std::optional<int> price, Answers answers) {
    StopAllRoutines();
    _answers = std::move(answers);
    boosterObject->object->SetActive(isBooster);
    lifeObject->SetActive(!isBooster);
    watchAdButton->object->SetActive(false);
    purchaseButton->object->Parent()->SetActive(price.has_value());
    purchaseButton->object->SetActive(price.has_value());
    purchaseButton->interactable = true;
    if (price) purchaseButton->text->SetText(ToText(*price));
}

// One press buys once, however quick the next one is.
void PurchasePanel::OnPurchaseButtonClick() {
    StopAllRoutines();
    purchaseButton->interactable = false;
    Answer(_purchase() ? _answers.purchased : _answers.failed);
}

void PurchasePanel::OnWatchAdButtonClick() {
    Answer(_answers.close);
    M::EM()->OnUserOptToWatchAd(RewardForAd, "AddLifes");
}

void PurchasePanel::RewardForAd() {
    M::PP()->SaveAsOne([] {
        M::PP()->AddLifes(1);
        M::PP()->AddLivesAdToday();
    });
    M::UI()->currencyCanvas->Refresh();
}

Routine PurchasePanel::LifeTimer() {
    const bool isInfinite = M::PP()->HasInfiniteLifes();
    const int lives = M::PP()->GetLifes();
    const std::string caption = M::LANG()->Item(isInfinite ? "ui_time_to_infinite_heart" : "ui_time_to_next_heart");
    while (M::PP()->HasInfiniteLifes() == isInfinite && M::PP()->GetLifes() == lives) {
        if (Lives::Countdown()) {
            purchaseDescription->SetText(Concat(caption, '\n', M::UI()->currencyCanvas->livesTimerText->GetText()));
        } else {
            purchaseDescription->SetKey("ui_livesCap");
        }
        co_await RealSeconds(.25f);
    }
    Answer(_answers.close);
}
