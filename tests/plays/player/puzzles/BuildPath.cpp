/*
 * Mends the path piece by piece: a look taps the first piece that is not correct, again if need
 * be, until none is left.
 */
#include "minigames/kinds/BuildPathElement.h"
#include "minigames/kinds/MinigameBuildPath.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"

namespace {

const Puzzle<MinigameBuildPath> PATH([](MinigameBuildPath& path) {
    const auto pieces = path.object->FindAllBelow<BuildPathElement>();
    const auto wrong = std::ranges::find_if_not(pieces, &BuildPathElement::IsCorrect);
    if (wrong != pieces.end()) Finger::Tap(*(*wrong)->object);
});

}  // namespace
