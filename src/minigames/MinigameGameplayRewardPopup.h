#pragma once

#include "ui/Popup.h"

// Counts the premium currency of a minigame into the player's balance, a star at a time. The level goes on behind it.
class MinigameGameplayRewardPopup : public Popup {
public:
    using Popup::Open;
    void Open(int premiumCurrencyEarned, int starsReached);

    void IncrementCoinCountOnLabel();  // for the animator, once a star

    Ref<Root::Text> coinsLabel;

    static void Describe(Class<MinigameGameplayRewardPopup>& table);

private:
    Routine ShowPremiumCurrencyAnimation(int starsReached);

    int _premiumCurrencyCountOnLabel = 0;
    int _scorePerStar = 0;
};
