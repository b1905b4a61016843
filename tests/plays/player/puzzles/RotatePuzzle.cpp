#include "minigames/MinigameElementButton.h"
#include "minigames/kinds/MinigameRotatePuzzle.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"

namespace {

// A tap beside the middle of a piece turns it to that side.
const Puzzle<MinigameRotatePuzzle> PRISMS([](MinigameRotatePuzzle& puzzle) {
    for (const MinigameElementButton* piece : puzzle.elementButtons) {
        const float degrees = piece->object->Rotation();
        if (MinigameRotatePuzzle::IsUpright(degrees, 1)) continue;
        const Vec2 side{degrees < 180 ? .5f : -.5f, 0};
        return Finger::Tap(Finger::PlaceInFrame(piece->object->Position().XY() + side));
    }
});

}  // namespace
