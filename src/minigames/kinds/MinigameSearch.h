#pragma once

#include "minigames/kinds/MinigameSearchDifferences.h"

// Things lie about in one picture. Each start draws some that do not overlap; these are to be found.
class MinigameSearch : public MinigameSearchDifferences {
public:
    void OnStart() override;

    int shownDifferencesCount = 0;  // 0: as many as fit

    static void Describe(Class<MinigameSearch>& table);

private:
    void HideAllDifferences();
    void RandomizeDifferencesToBeHidden();
    bool IsColliding(const HiddenDifference& shown) const;
};
