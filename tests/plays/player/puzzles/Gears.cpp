/*
 * Puts the clockwork together with one drag per look and taps Play when every pin has its own
 * gear. While the works are running it waits.
 */
#include "engine/widgets/controls/Button.h"
#include "minigames/MinigamePopup.h"
#include "minigames/kinds/gears/Gear.h"
#include "minigames/kinds/gears/MinigameGears.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"

namespace {

// Each wheel to its pin, and then the button.
const Puzzle<MinigameGears> CLOCKWORK([](MinigameGears& works) {
    if (works.IsRunning()) return;
    for (const auto& [pin, gear, sitting] : works.gearTargetPositions) {
        // An empty pin and one with another gear are treated alike.
        if (sitting == gear) continue;
        return Finger::Drag(Finger::PlaceInFrame(gear->object->Position().XY()),
                            Finger::PlaceInFrame(pin->Position().XY()));
    }
    Finger::Tap(*works.minigamePopup->pads.at(MinigamePad::Play)->object);
});

}  // namespace
