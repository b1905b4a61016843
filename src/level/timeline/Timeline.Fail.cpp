#include "level/timeline/Timeline.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "data/balance/BalanceManager.h"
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
    const bool hasObjective = gameplay.HasObjectiveOnDifficulty();
    M::HM()->DisableHints();

    PaymentInfo info = {Concat(gameplay.score, '/', gameplay.Goal()),
                        M::PurchaseManager()->GetSpriteForCurrency(Currency::Virtual)};
    if (failedBySide || (hasObjective && !gameplay.IsObjectiveSuccess())) {
        info.goal = PaymentGoal::Objective;
        const int missing = failedBySide ? 0 : gameplay.Goal() - gameplay.score;
        const char* const title = missing > 0 ? "ui_outOfChancesHeader" : "objectiveFailed_Header";
        const char* const text = missing > 0 ? "ui_outOfChances_objective" : "objectiveFailed_Message";
        M::UI()->paymentPopup->Open(title, M::LANG()->ReplaceInTranslation(text, "[coins]", ToText(missing)),
                                    GiveUpButton(GiveUpAfterObjective), std::nullopt, info);
    } else {
        if (hasObjective) info.goal = PaymentGoal::Objective;
        if (gameplay.HasCritter()) info.goal = PaymentGoal::Critter;
        info.goalCompleted = !gameplay.CanBuyMoreTime();
        FailLevelByTimeout(info);
    }
    M::UI()->currencyCanvas->ShowSimple({Currency::Premium});
}

// More time is sold only to who can still win with it.
void Timeline::FailLevelByTimeout(const PaymentInfo& info) {
    const MinigameTimeManagement& gameplay = *M::LM()->MainGameplay();
    const int missing = gameplay.Goal() - gameplay.score;
    const Guests next = NextGuests();
    std::optional<PaymentButtonData> playOn;
    if (next.count > 0 && missing <= next.mostCoins) {
        priceToKeepPlaying = M::PurchaseManager()->GetPriceToKeepPlaying(keepPlayingBoughtCount);
        playOn = {"ui_play_on", WhileAlive(this, &Timeline::KeepPlayingAfterFail), priceToKeepPlaying,
                  Currency::Premium};
    }

    const char* text = playOn ? "ui_keep_playing" : "ui_outOfChances";
    if (missing <= 0) text = playOn ? "ui_keep_playing_critter" : "ui_outOfChances_critter";
    std::string message = M::LANG()->ReplaceInTranslation(text, "[coins]", ToText(missing));
    message = LangManager::ReplaceInText(message, "[guests]", ToText(next.count));
    M::UI()->paymentPopup->Open("ui_outOfChancesHeader", std::move(message),
                                GiveUpButton(WhileAlive(this, &Timeline::QuitAfterFail)), playOn, info);
}

// Who comes for the price of playing on.
Timeline::Guests Timeline::NextGuests() const {
    const BalanceManager& balance = *M::BM();
    Guests guests{.mostCoins = static_cast<int>(balance.allCleanBonus)};
    if (M::LM()->MainGameplay()->CanBuyMoreTime()) guests.mostCoins += static_cast<int>(balance.critterBonus);
    for (size_t i = _currentBlock + 1; i < _blocks.size(); ++i) {
        for (const auto& row : _blocks[i].events) {
            const auto* const order = dynamic_cast<const TimelineEventORDER*>(row.get());
            if (!order || order->IsQueuedOrder() || !order->ConditionToPlay()) continue;
            // All are served in a row, pay together, and leave their tables to be cleaned in a row.
            const float forSeries = 2 * balance.seriesBonusIncrement + balance.cashComboBonus;
            guests.mostCoins += order->MostCoins();
            guests.mostCoins += static_cast<int>(balance.scorePerClean + forSeries * guests.count++);
        }
        if (_blocks[i].EndsLevel()) break;
    }
    return guests;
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
