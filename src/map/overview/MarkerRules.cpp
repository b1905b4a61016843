/*
 * Turns the facts about one location into the look of its marker by walking an ordered table of
 * conditions, in which a row may rely on those above it having failed.
 */
#include "map/overview/MarkerRules.h"

#include <utility>

MarkerVerdict JudgeMarker(const MarkerFacts& is) {
    using enum MarkerVerdict;
    // These two exclude each other. An episode's location with neither falls to the last two rows
    // or to Locked.
    const bool arrival = is.movesOn && is.isNext, stay = !is.movesOn && is.isLast;

    // The first that holds.
    const std::pair<bool, MarkerVerdict> rules[] = {
        {!is.hasLevels && is.discovered, Visited},
        {!is.inEpisode && is.anyUnlocked, is.isNext ? Ahead : Unlocked},
        {!is.inEpisode, Locked},

        {arrival && is.anyUnlocked && is.byEpisode, is.inStoryEpisode ? Current : Selected},
        {arrival && is.anyUnlocked, is.discovered ? Current : Undiscovered},
        {arrival && is.byEpisode && is.opensEpisode, Unlocked},
        {arrival, is.hasLevels ? Undiscovered : Locked},

        {stay && is.byEpisode && !is.inStoryEpisode, is.barOpen ? Selected : Unlocked},
        {stay, is.hasLevels ? Current : Locked},

        {is.anyUnlocked && is.byEpisode && is.opensEpisode && is.barOpen, Selected},
        {is.anyUnlocked, Unlocked},
    };
    for (const auto& [holds, verdict] : rules)
        if (holds) return verdict;
    return Locked;
}
