#pragma once

#include <array>

// How far a star of the summary fills: 1 when it is won, and visibly less when it is not. Stars count from 0.

// By the way that the score has come from the threshold before.
constexpr float PremiumStarFill(int star, int score, const std::array<int, 3>& thresholds) {
    constexpr float FULLEST_UNWON = .8f;  // above that, the star's picture has only its tip left
    const int from = star == 0 ? 0 : thresholds[star - 1];
    if (score >= thresholds[star]) return 1;
    return score <= from ? 0 : FULLEST_UNWON * (score - from) / (thresholds[star] - from);
}

// Each difficulty has its star, and a win shows those of the lower ones with it.
constexpr float FreeToPlayStarFill(int star, int score, int goal, int difficulty) {
    return score >= goal && difficulty >= star ? 1 : 0;
}
