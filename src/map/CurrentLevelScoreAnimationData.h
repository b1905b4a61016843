#pragma once

#include <array>

// What was newly earned in the level just played, for its button on the map to animate.
struct CurrentLevelScoreAnimationData {
    void AnimateStarByIndex(int index) {
        if (index >= 0 && index < std::ssize(animatingStars)) animatingStars[index] = true;
    }
    void AnimateCritter(bool animate) { animatingCritter = animate; }
    void AnimateDiamond(bool animate) { animatingDiamond = animate; }
    void Reset() { *this = {}; }

    std::array<bool, 3> animatingStars = {};
    bool animatingCritter = false;
    bool animatingDiamond = false;  // the side objective
    bool seenSummary = false;       // the summary of the level has opened
};
