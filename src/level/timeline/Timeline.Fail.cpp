#include "level/timeline/Timeline.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/LevelData.h"
#include "engine/base/Strings.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/hints/HintManager.h"
#include "meta/economy/CurrencyCanvas.h"
#include "meta/economy/PaymentPopup.h"
#include "meta/economy/ShopPopup.h"
#include "ui/UIManager.h"

namespace {

using Currency = PurchaseManager::PriceCurrency;

PaymentButtonData GiveUpButton(std::function<void()> action) {
    return {"ui_give_up", std::move(action), 1, Currency::Hearts};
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
    M::UI()->paymentPopup->Open("objectiveFailed_Header", "objectiveFailed_Message", GiveUpButton(GiveUpAfterObjective),
                                {}, ScoreInfo(gainedScore, PaymentGoal::Objective, false));
}

void Timeline::FailLevelByTimeout(const std::string& gainedScore, PaymentGoal goal, bool goalCompleted) {
    const auto whileAlive = [self = Ref<Timeline>(this)](void (Timeline::*action)()) {
        return [self, action] {
            if (self) (self.Get()->*action)();
        };
    };
    std::optional<PaymentButtonData> playOn;
    if (HasNextBlock()) {
        priceToKeepPlaying = M::PurchaseManager()->GetPriceToKeepPlaying(keepPlayingBoughtCount);
        playOn = {"ui_play_on", whileAlive(&Timeline::KeepPlayingAfterFail), priceToKeepPlaying, Currency::Premium};
    }
    M::UI()->paymentPopup->Open("ui_outOfChancesHeader", playOn ? "ui_keep_playing" : "ui_outOfChances",
                                GiveUpButton(whileAlive(&Timeline::QuitAfterFail)), playOn,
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
