#pragma once

#include "map/results/SummaryPopupBase.h"

class LevelPreview;
class SummaryAward;

// The result of a mystery location's level in free-to-play: one star, perhaps a crown, and diamonds.
class SummaryPopupML : public SummaryPopupBase {
public:
    Ref<SummaryAward> star, crown;
    Ref<LevelPreview> minigamePreview;

    static void Describe(Class<SummaryPopupML>& table);

protected:
    void ShowResult() override;
    void PayForAd(const std::string& level, int score) override;
    void ShowPayForAd(int score) override;

private:
    void AnimateFillStar();
    void AnimateObjective();
};
