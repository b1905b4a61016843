/*
 * Shows the balance as it was before the reward and lets it grow to the new one. Open sets the
 * label and starts a routine that fires a trigger for each star; the animation answers through
 * IncrementCoinCountOnLabel, and the routine closes the popup after a fixed wait.
 */
#include "minigames/MinigameGameplayRewardPopup.h"

#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "presentation/audio/AudioManager.h"
#include "ui/widgets/Text.h"

template class Registered<MinigameGameplayRewardPopup>;

void MinigameGameplayRewardPopup::Describe(Class<MinigameGameplayRewardPopup>& table) {
    table.Base<Popup>();
    table.Field<&MinigameGameplayRewardPopup::coinsLabel>();
    table.Operation("IncrementCoinCountOnLabel", &MinigameGameplayRewardPopup::IncrementCoinCountOnLabel);
}

void MinigameGameplayRewardPopup::Open(int premiumCurrencyEarned, int starsReached) {
    Open();
    // An integer share: 30 for 3 stars gives 10 each. Without stars it is 0, which avoids a
    // division by zero.
    _scorePerStar = starsReached > 0 ? premiumCurrencyEarned / starsReached : 0;
    // The profile already holds the reward. With a balance of 130 and 30 earned, the label starts
    // at 100.
    _premiumCurrencyCountOnLabel = M::PP()->GetPremiumCurrency() - premiumCurrencyEarned;
    coinsLabel->SetText(std::to_string(_premiumCurrencyCountOnLabel));
    // Otherwise the wait of an earlier opening could close this one too soon.
    StopAllRoutines();
    StartRoutine(ShowPremiumCurrencyAnimation(starsReached));
}

void MinigameGameplayRewardPopup::IncrementCoinCountOnLabel() {
    _premiumCurrencyCountOnLabel += _scorePerStar;
    M::AM()->PlaySound(UISoundMarker::summaryDiamond, M::AM()->object);
    coinsLabel->SetText(std::to_string(_premiumCurrencyCountOnLabel));
}

Routine MinigameGameplayRewardPopup::ShowPremiumCurrencyAnimation(int starsReached) {
    constexpr float SHOWN_SECONDS = 1.75f;
    for (int star = 1; star <= starsReached; ++star) animator->SetTrigger(Concat("CollectCoin", star));
    if (starsReached > 0) co_await RealSeconds(SHOWN_SECONDS);
    CloseIfListed();
}
