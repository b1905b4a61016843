/*
 * Gives one tap to the button element at each look; the repeated looks do the pumping.
 */
#include "minigames/MinigameElementButton.h"
#include "minigames/kinds/MinigamePUMP.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"

namespace {

const Puzzle<MinigamePUMP> PUMP([](MinigamePUMP& game) {
    Finger::Tap(*game.object->FindBelow<MinigameElementButton>()->object);
});

}  // namespace
