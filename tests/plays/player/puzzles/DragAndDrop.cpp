#include "minigames/MinigameElementButton.h"
#include "minigames/kinds/MinigameDRAGANDDROP.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"

namespace {

// The next piece goes home, held by the part that lies clear of the others.
const Puzzle<MinigameDRAGANDDROP> SCRAPS([](MinigameDRAGANDDROP& puzzle) {
    for (size_t piece = 0; piece < puzzle.slots.size(); ++piece) {
        const Object& scrap = *puzzle.elementButtons[piece]->object;
        const Vec2 home = puzzle.slots[piece]->Position().XY(), spot = scrap.Position().XY();
        if ((home - spot).Length() < .01f) continue;
        const Vec2 hold = Finger::PlaceOf(scrap);
        return Finger::Drag(hold, hold + Finger::PlaceInFrame(home) - Finger::PlaceInFrame(spot));
    }
});

}  // namespace
