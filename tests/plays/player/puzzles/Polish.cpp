/*
 * Polishes with a single trace of four strokes between two points, each .2 beyond an end of the
 * slider, so its whole width is crossed. With no slides left it does nothing.
 */
#include "minigames/MinigameElementSlider.h"
#include "minigames/kinds/MinigameSlide.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"

namespace {

// To and fro in one go.
const Puzzle<MinigameSlide> GLASS([](MinigameSlide& polish) {
    if (polish.SlidesLeft() == 0) return;
    const Rect way = polish.object->FindBelow<MinigameElementSlider>()->object->WorldBounds();
    const Vec2 near = Finger::PlaceInFrame({way.min.x - .2f, way.Center().y});
    const Vec2 far = Finger::PlaceInFrame({way.max.x + .2f, way.Center().y});
    Finger::Trace({near, far, near, far, near}, 2);
});

}  // namespace
