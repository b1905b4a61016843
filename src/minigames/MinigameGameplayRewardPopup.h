#pragma once

#include "ui/Popup.h"

// Shows for a moment the premium currency that a minigame has earned.
class MinigameGameplayRewardPopup : public Popup {
public:
    using Popup::Open;
    void Open(int premiumCurrencyEarned, int starsReached);

    Ref<Root::Text> coinsLabel;  // may be none

    static void Describe(Class<MinigameGameplayRewardPopup>& table);

private:
    Routine CloseAfter(float realSeconds);
};
