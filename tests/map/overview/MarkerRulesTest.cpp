/*
 * Runs a table of map situations through JudgeMarker and compares the verdict of each. Rows that
 * differ by a single fact show which rule is asked before another, so a changed order of the rules
 * shows up here.
 */
#include "map/overview/MarkerRules.h"

#include <gtest/gtest.h>

namespace {

// With isLast and anyUnlocked the verdict is Current; movesOn added to the same two makes it
// Unlocked, so the rule about moving on has to win over the one about the last place.
TEST(MarkerRulesTest, TheFirstRuleThatHoldsDecides) {
    using enum MarkerVerdict;
    struct Case {
        const char* story;
        MarkerFacts facts;
        MarkerVerdict verdict;
    };
    // Facts that a row leaves out keep the defaults of MarkerFacts, so a changed default changes
    // what the rows mean.
    const Case cases[] = {
        {"not reached", {}, Locked},
        {"where the player is", {.isLast = true, .anyUnlocked = true}, Current},
        {"just finished", {.movesOn = true, .isLast = true, .anyUnlocked = true}, Unlocked},
        {"just reached", {.movesOn = true, .isNext = true, .anyUnlocked = true}, Undiscovered},
        {"reached again", {.movesOn = true, .isNext = true, .anyUnlocked = true, .discovered = true}, Current},
        {"nothing for two here", {.hasLevels = false, .discovered = true}, Visited},
        {"a fallback without levels", {.isLast = true, .hasLevels = false}, Locked},
        {"the next episode's", {.byEpisode = true, .isNext = true, .anyUnlocked = true, .inEpisode = false}, Ahead},
        {"an earlier episode's",
         {.byEpisode = true, .isLast = true, .anyUnlocked = true, .inEpisode = false},
         Unlocked},
        {"the first of a new episode",
         {.byEpisode = true, .movesOn = true, .isNext = true, .opensEpisode = true},
         Unlocked},
        {"reached within the episode",
         {.byEpisode = true, .movesOn = true, .isNext = true, .anyUnlocked = true, .inStoryEpisode = true},
         Current},
        {"an old episode played again",
         {.byEpisode = true, .isLast = true, .barOpen = true, .anyUnlocked = true},
         Selected},
    };
    for (const auto& [story, facts, verdict] : cases) EXPECT_EQ(JudgeMarker(facts), verdict) << story;
}

}  // namespace
