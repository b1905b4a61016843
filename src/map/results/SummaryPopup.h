#pragma once

#include "map/results/SummaryPopupBase.h"

class SummaryAward;

// The result of a level: its score, stars, critter and crown, and what they pay. SummaryPopup.Coins.cpp counts the pay.
class SummaryPopup : public SummaryPopupBase {
public:
    Ref<Tally> scoreCount;
    std::vector<Ref<SummaryAward>> awards;  // three stars, critter, crown: the order of `LevelManager::coinsEarned`
    Ref<Object> replayButton, doubleCoinsButton;

    // Premium: newly won diamonds line up in the slots, whichever award they come from.
    Ref<Object> diamondContainer;
    std::vector<Ref<Object>> coinSlots;

    // Free-to-play: the score is poured into the player's coins.
    Ref<Tally> virtualCurrencyCounter;
    Ref<Object> flyingCoinTemplate;
    float coinsConversionOvertime = 2;  // seconds

    static void Describe(Class<SummaryPopup>& table);

protected:
    void ShowResult() override;
    void PayForAd(const std::string& level, int score) override;
    void ShowPayForAd(int score) override;
    void OnContinue() override;
    Vec3 CoinPosition(int index) const override;

private:
    void ShowStars();
    void ShowBonuses();
    void ShowPurse();
    void ShowCoinsBefore(int pay);
    bool IsCrownWon() const;
    Routine PassMysteryLocation();

    // The controller calls these. Stars and awards count from 1 there.
    void CountScore(float seconds);
    void AnimateFillStar(int number);
    void AnimateCritter();
    void AnimateDiamond();
    void SendCoin(int awardNumber);
    void AnimateLevelComplete();

    Routine PourCoins();
    Routine PourCoinsAndComplete();

    int _currentCoinAnimationIndex = 0;
};
