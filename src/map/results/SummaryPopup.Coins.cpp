/*
 * Runs the money side of the summary: coins pour into the purse counter in free-to-play, and
 * otherwise diamonds fly from the awards to their slots. ShowPurse has to come first, since it
 * resets the slot index and sets the active flags by which SendCoin and PourCoinsAndComplete
 * decide whether to do anything.
 */
#include "map/results/SummaryPopup.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "data/profile/PlayerProfile.h"
#include "data/profile/ProfileContent.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "map/results/SummaryAward.h"
#include "map/results/Tally.h"
#include "presentation/audio/AudioManager.h"

namespace {

constexpr int POURED_COINS = 8;

}  // namespace

void SummaryPopup::ShowPurse() {
    const PlayerProfile& profile = *M::PP();
    const int score = Played().score;
    const bool paysCoins = C::IF_ENABLE_FREE_TO_PLAY && Row().type != C::MYSTERY_LOCATION_TAG;
    const bool hasAdverts = profile.GetDoubleCoinsAdsToday() < MainManager::Config->dailyDoubleCoinsAdsLimit;
    virtualCurrencyCounter->object->SetActive(paysCoins);
    ShowCoinsBefore(score);
    doubleCoinsButton->SetActive(paysCoins && hasAdverts && score > 0);

    _currentCoinAnimationIndex = 0;
    diamondContainer->SetActive(!C::IF_ENABLE_FREE_TO_PLAY && coinsGathered > 0);
    for (const Ref<Object>& slot : coinSlots) slot->SetActive(false);
}

void SummaryPopup::ShowCoinsBefore(int pay) {
    // The profile's balance is taken to include the pay already. With 500 in it and a pay of 120
    // the counter starts at 380, and PourCoins later counts to 500.
    virtualCurrencyCounter->Show(std::max(M::PP()->GetVirtualCurrency() - pay, 0));
}

void SummaryPopup::SendCoin(int awardNumber) {
    // Award numbers start at 1. The slot index moves only for awards that pay, so if awards 1 and
    // 3 pay, they take slots 0 and 1 without a gap.
    if (!diamondContainer->IsActiveSelf() || !M::LM()->coinsEarned.at(awardNumber - 1)) return;
    SummaryAward& award = *awards.at(awardNumber - 1);
    const Ref<Object> slot = coinSlots.at(_currentCoinAnimationIndex++);
    award.SetPrize(SummaryAward::Prize::Taken);
    Fly(*flyingRewardTemplate, award.waitingPrize->Position(), slot->Position(), [slot] { slot->SetActive(true); });
}

Vec3 SummaryPopup::CoinPosition(int index) const {
    return C::IF_ENABLE_FREE_TO_PLAY ? SummaryPopupBase::CoinPosition(index) : coinSlots.at(index)->Position();
}

void SummaryPopup::AnimateLevelComplete() { StartRoutine(PourCoinsAndComplete()); }

Routine SummaryPopup::PourCoinsAndComplete() {
    if (virtualCurrencyCounter->object->IsActiveSelf()) co_await PourCoins();
    PlayLevelCompleteAnimation();
}

// The coins set off in the first half of the count.
Routine SummaryPopup::PourCoins() {
    // The count is not awaited, so the coins fly while it runs.
    virtualCurrencyCounter->CountTo(M::PP()->GetVirtualCurrency(), coinsConversionOvertime);
    for (int coin = 0; coin < POURED_COINS; ++coin) {
        const bool isHeard = coin % 2 == 0;
        Fly(*flyingCoinTemplate, scoreCount->icon->Position(), virtualCurrencyCounter->icon->Position(),
            [counter = virtualCurrencyCounter, isHeard] {
                if (!isHeard) return;
                counter->Bump();
                M::AM()->PlaySound(UISoundMarker::summaryCoin);
            });
        // If the count took 1.6 seconds, the eight coins would leave .1 apart, and every second
        // one would be heard.
        co_await RealSeconds(coinsConversionOvertime / 2 / POURED_COINS);
    }
}

void SummaryPopup::PayForAd(const std::string& level, int score) {
    M::PP()->AddVirtualCurrency(score, "Ad", "DoubleCoins_" + level);
}

void SummaryPopup::ShowPayForAd(int score) {
    doubleCoinsButton->SetActive(false);
    // The advert's pay must be in the profile by now, or the counter would start too low.
    ShowCoinsBefore(score);
    StartRoutine(PourCoins());
}
