#include "minigames/MinigameGameplayRewardPopup.h"

#include "engine/data/Class.h"
#include "ui/widgets/Text.h"

template class Registered<MinigameGameplayRewardPopup>;

void MinigameGameplayRewardPopup::Describe(Class<MinigameGameplayRewardPopup>& table) {
    table.Base<Popup>();
    table.Field("coinsLabel", &MinigameGameplayRewardPopup::coinsLabel);
}

void MinigameGameplayRewardPopup::Open(int premiumCurrencyEarned, int starsReached) {
    constexpr float SHOWN_SECONDS = 1.75f;
    Open();
    if (coinsLabel) coinsLabel->SetText(Concat('+', premiumCurrencyEarned));
    StopAllRoutines();
    StartRoutine(CloseAfter(starsReached > 0 ? SHOWN_SECONDS : 0));
}

Routine MinigameGameplayRewardPopup::CloseAfter(float realSeconds) {
    co_await RealSeconds(realSeconds);
    CloseIfListed();
}
