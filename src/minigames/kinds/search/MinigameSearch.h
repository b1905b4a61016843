#pragma once

#include "minigames/kinds/search/MinigameSearchDifferences.h"

// Things lie about in one picture, and are to be found. Only those that have been drawn are there, and none overlap.
class MinigameSearch : public MinigameSearchDifferences {
public:
    void OnStart() override;

protected:
    bool CanBeShown(const HiddenDifference& difference) override;
    void Show(const HiddenDifference& difference, bool shown) override;
};
