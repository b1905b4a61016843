/*
 * Taps the first difference that is still active, one per look, until none is left.
 */
#include "minigames/kinds/search/MinigameSearch.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"

namespace {

void FindNext(MinigameSearchDifferences& game) {
    const auto next = std::ranges::find_if(game.differencesToHide,
                                           [](const HiddenDifference* difference) { return difference->isActive; });
    if (next != game.differencesToHide.end()) Finger::Tap(*(*next)->object);
}

// Both kinds are registered although they share FindNext, since a look is found by the exact type
// of the game.
const Puzzle<MinigameSearchDifferences> DIFFERENCES([](MinigameSearchDifferences& game) { FindNext(game); });
const Puzzle<MinigameSearch> SEARCH([](MinigameSearch& game) { FindNext(game); });

}  // namespace
