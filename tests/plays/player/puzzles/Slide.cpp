#include "minigames/MinigameElementSlider.h"
#include "minigames/kinds/MinigameSlide.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"

namespace {

// To and fro in one go, from the top to the bottom.
const Puzzle<MinigameSlide> GLASS([](MinigameSlide& polish) {
    if (polish.SlidesLeft() == 0) return;
    const Rect way = polish.object->FindBelow<MinigameElementSlider>()->object->WorldBounds();
    std::vector<Vec2> strokes;
    for (const float height : {2.3f, 1.5f, .6f, -.3f, -1.3f}) {
        strokes.push_back(Finger::PlaceInFrame({way.min.x - .5f, height}));
        strokes.push_back(Finger::PlaceInFrame({way.max.x + .5f, height}));
    }
    Finger::Trace(strokes, 4);
});

}  // namespace
