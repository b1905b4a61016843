#include "minigames/MinigameElementButton.h"
#include "minigames/kinds/MinigameSORTITEMS.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"

namespace {

// The next thing that is not in its place yet.
const Puzzle<MinigameSORTITEMS> BOOKS([](MinigameSORTITEMS& sorting) {
    for (size_t item = 0; item < sorting.elementButtons.size(); ++item) {
        const Object& thing = *sorting.elementButtons[item]->object;
        if ((thing.Position() - sorting.slots[item]->Position()).XY().Length() > .01f) return Finger::Tap(thing);
    }
});

}  // namespace
