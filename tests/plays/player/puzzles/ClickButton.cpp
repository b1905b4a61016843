/*
 * Taps the button element below the minigame at every look; there has to be one, as the result is
 * dereferenced.
 */
#include "minigames/MinigameElementButton.h"
#include "minigames/kinds/MinigameClickButton.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"

namespace {

const Puzzle<MinigameClickButton> LETTER([](MinigameClickButton& letter) {
    Finger::Tap(*letter.object->FindBelow<MinigameElementButton>()->object);
});

}  // namespace
