#include "minigames/MinigameElementSlider.h"
#include "minigames/kinds/MinigameSTRUGGLE.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"

namespace {

// One pull to the right, as long as the hand holds.
const Puzzle<MinigameSTRUGGLE> DOOR([](MinigameSTRUGGLE& struggle) {
    const Vec2 grip = struggle.object->FindBelow<MinigameElementSlider>()->handle->Position().XY();
    Finger::Drag(Finger::PlaceInFrame(grip), Finger::PlaceInFrame(grip + Vec2{struggle.dragRange * .95f, 0}), .3f);
});

}  // namespace
