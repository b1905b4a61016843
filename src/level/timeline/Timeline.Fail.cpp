#include "level/timeline/Timeline.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/ConfigManager.h"
#include "core/config/MainConfig.h"
#include "data/profile/LevelData.h"
#include "engine/base/Strings.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/hints/HintManager.h"
#include "meta/economy/CurrencyCanvas.h"
#include "meta/economy/PaymentPopup.h"
#include "meta/shop/ShopPopup.h"
#include "ui/UIManager.h"

namespace {

using Currency = PurchaseManager::PriceCurrency;

std::function<void()> WhileAlive(Ref<Timeline> timeline, void (Timeline::*action)()) {
    return [timeline, action] {
        if (timeline) (timeline.Get()->*action)();
    };
}

PaymentButtonData GiveUpButton(std::function<void()> action) {
    const Currency lost = M::PP()->HasInfiniteLifes() ? Currency::None : Currency::Hearts;
    return {"ui_give_up", std::move(action), 1, lost};
}

PaymentInfo ScoreInfo(std::string gainedScore, PaymentGoal goal, bool goalCompleted) {
    return {std::move(gainedScore), M::PurchaseManager()->GetSpriteForCurrency(Currency::Virtual), goal, goalCompleted};
}

void GiveUpAfterObjective() {
    const std::string levelId = M::LM()->levelId;
    M::EM()->OnLevelFailed(levelId);
    M::EM()->OnLevelFinished(levelId);
    M::LM()->BackToMainMenu();
    M::UI()->currencyCanvas->Hide();
}

}  // namespace

void Timeline::FailLevel(bool failedBySide) {
    M::UI()->SheetFadeIn(0);  // the popup stops the curtain, and a script that never waited has not raised it
    const MinigameTimeManagement& gameplay = *M::LM()->MainGameplay();
    const std::string gainedScore = Concat(gameplay.score, '/', gameplay.star3Treshold);
    const auto record = M::PP()->GetLevelData(M::LM()->levelId);
    const bool hasObjective = gameplay.HasObjectiveOnDifficulty();
    M::HM()->DisableHints();

    if (failedBySide || (hasObjective && !gameplay.IsObjectiveSuccess())) {
        FailLevelByObjective(gainedScore);
    } else if (gameplay.HasCritter()) {
        FailLevelByTimeout(gainedScore, PaymentGoal::Critter,
                           gameplay.critterFound || (record && record->critter >= 0));
    } else {
        FailLevelByTimeout(gainedScore, hasObjective ? PaymentGoal::Objective : PaymentGoal::None, hasObjective);
    }
    M::UI()->currencyCanvas->ShowSimple({Currency::Premium});
}

void Timeline::FailLevelByObjective(const std::string& gainedScore) {
    const PaymentButtonData restart = {"ui_retry", WhileAlive(this, &Timeline::RestartAfterFail),
                                       M::CFG()->mainConfig->lifeCost, Currency::Premium};
    M::UI()->paymentPopup->Open("objectiveFailed_Header", "objectiveFailed_Message", GiveUpButton(GiveUpAfterObjective),
                                restart, ScoreInfo(gainedScore, PaymentGoal::Objective, false));
}

// For the price of a life, and without losing one.
void Timeline::RestartAfterFail() {
    const int price = M::CFG()->mainConfig->lifeCost;
    if (M::PP()->GetPremiumCurrency() < price) {
        M::UI()->shopPopup->OpenMainShopCurrency();
        return M::UI()->shopPopup->AddOnNextCloseAction([self = Ref<Timeline>(this)] {
            if (self && !self->finished) self->FailLevel(true);
        });
    }
    M::UI()->currencyCanvas->Hide();
    M::PP()->SpendPremiumCurrency(price, "Restart", "FailLevelByObjective");
    M::LM()->Restart(false);
}

void Timeline::FailLevelByTimeout(const std::string& gainedScore, PaymentGoal goal, bool goalCompleted) {
    std::optional<PaymentButtonData> playOn;
    if (HasNextBlock()) {
        priceToKeepPlaying = M::PurchaseManager()->GetPriceToKeepPlaying(keepPlayingBoughtCount);
        playOn = {"ui_play_on", WhileAlive(this, &Timeline::KeepPlayingAfterFail), priceToKeepPlaying,
                  Currency::Premium};
    }
    M::UI()->paymentPopup->Open("ui_outOfChancesHeader", playOn ? "ui_keep_playing" : "ui_outOfChances",
                                GiveUpButton(WhileAlive(this, &Timeline::QuitAfterFail)), playOn,
                                ScoreInfo(gainedScore, goal, goalCompleted));
}

void Timeline::KeepPlayingAfterFail() {
    if (M::PP()->GetPremiumCurrency() < priceToKeepPlaying) return M::UI()->shopPopup->OpenMainShopCurrency();
    M::HM()->EnableHints();
    GoToNextBlock();
    levelEventsFinished = false;
    M::PP()->SpendPremiumCurrency(priceToKeepPlaying, "KeepPlayingAfterFail", ToText(++keepPlayingBoughtCount));
    M::UI()->currencyCanvas->Hide();
    M::EM()->OnLevelKeepPlayingAfterFail(M::LM()->levelId);
}

void Timeline::QuitAfterFail() {
    const std::string levelId = M::LM()->levelId;
    M::MM()->PlayContent(ContentType::MapMenu, ContentType::GamePlay);
    M::EM()->OnLevelFinished(levelId);
    M::EM()->OnLevelFailed(levelId);
    M::PP()->RemoveLife();
    M::UI()->currencyCanvas->Hide();
}
