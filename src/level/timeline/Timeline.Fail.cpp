#include "level/timeline/Timeline.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "data/language/LangManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/base/Strings.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/hints/HintManager.h"
#include "level/timeline/rows/TimelineEventORDER.h"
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

PaymentInfo ScoreInfo(const std::string& gainedScore, PaymentGoal goal, bool goalCompleted) {
    return {gainedScore, M::PurchaseManager()->GetSpriteForCurrency(Currency::Virtual), goal, goalCompleted};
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
    const std::string gainedScore = Concat(gameplay.score, '/', gameplay.Goal());
    const bool hasObjective = gameplay.HasObjectiveOnDifficulty();
    M::HM()->DisableHints();

    if (failedBySide || (hasObjective && !gameplay.IsObjectiveSuccess())) {
        FailLevelByObjective(gainedScore);
    } else if (gameplay.HasCritter()) {
        FailLevelByTimeout(gainedScore, PaymentGoal::Critter, gameplay.critterFound);
    } else {
        FailLevelByTimeout(gainedScore, hasObjective ? PaymentGoal::Objective : PaymentGoal::None, hasObjective);
    }
    if (!std::exchange(_lossIsKnown, true)) M::UI()->paymentPopup->Deafen(1);  // it comes in the middle of serving
    M::UI()->currencyCanvas->ShowSimple({Currency::Premium});
}

void Timeline::FailLevelByObjective(const std::string& gainedScore) {
    M::UI()->paymentPopup->Open("objectiveFailed_Header", "objectiveFailed_Message", GiveUpButton(GiveUpAfterObjective),
                                std::nullopt, ScoreInfo(gainedScore, PaymentGoal::Objective, false));
}

void Timeline::FailLevelByTimeout(const std::string& gainedScore, PaymentGoal goal, bool goalCompleted) {
    std::optional<PaymentButtonData> playOn;
    if (HasNextBlock()) {
        priceToKeepPlaying = M::PurchaseManager()->GetPriceToKeepPlaying(keepPlayingBoughtCount);
        playOn = {"ui_play_on", WhileAlive(this, &Timeline::KeepPlayingAfterFail), priceToKeepPlaying,
                  Currency::Premium};
    }

    const MinigameTimeManagement& gameplay = *M::LM()->MainGameplay();
    const int missing = gameplay.Goal() - gameplay.score;
    const bool lacksCritter = goal == PaymentGoal::Critter && !goalCompleted;
    const char* text = !playOn ? "ui_outOfChances" : lacksCritter ? "ui_keep_playing_both" : "ui_keep_playing";
    if (missing <= 0) text = playOn ? "ui_keep_playing_critter" : "ui_outOfChances_critter";
    std::string message = M::LANG()->ReplaceInTranslation(text, "[coins]", ToText(missing));
    message = LangManager::ReplaceInText(message, "[guests]", ToText(CountNextGuests()));
    M::UI()->paymentPopup->Open("ui_outOfChancesHeader", std::move(message),
                                GiveUpButton(WhileAlive(this, &Timeline::QuitAfterFail)), playOn,
                                ScoreInfo(gainedScore, goal, goalCompleted));
}

// Who come for the price of playing on.
int Timeline::CountNextGuests() const {
    const auto bringsGuest = [](const auto& row) {
        const auto* const order = dynamic_cast<const TimelineEventORDER*>(row.get());
        return order && !order->IsQueuedOrder() && order->ConditionToPlay();
    };
    int guests = 0;
    for (int i = _currentBlock + 1; i < std::ssize(_blocks); ++i) {
        guests += static_cast<int>(std::ranges::count_if(_blocks[i].events, bringsGuest));
        if (_blocks[i].EndsLevel()) break;
    }
    return guests;
}

void Timeline::KeepPlayingAfterFail() {
    if (M::PP()->GetPremiumCurrency() < priceToKeepPlaying) return M::UI()->shopPopup->OpenMainShopCurrency();
    M::HM()->EnableHints();
    GoToNextBlock();
    levelEventsFinished = _lossIsKnown = false;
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
