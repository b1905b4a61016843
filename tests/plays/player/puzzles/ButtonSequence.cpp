/*
 * Lets the game show whose turn it is: a look taps the first child of the playfield that is active
 * with its collider enabled, or waits if there is none.
 */
#include "engine/queries/Collider.h"
#include "minigames/kinds/MinigameButtonSequence.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"

namespace {

const Puzzle<MinigameButtonSequence> SEQUENCE([](MinigameButtonSequence& game) {
    const auto& buttons = game.playfield->Children();
    const auto next = std::ranges::find_if(buttons, [](const Object* button) {
        return button->IsActiveInHierarchy() && button->Get<Collider>()->IsEnabled();
    });
    if (next != buttons.end()) Finger::Tap(**next);
});

}  // namespace
