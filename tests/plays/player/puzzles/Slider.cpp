/*
 * Steers something that slides until it is stopped, by a breadth-first search over the cells where
 * it can come to rest. NextPush yields just the first push of the way, and the search starts anew
 * from the resulting cell after each slide, so a changed floor is taken into account.
 */
#include "minigames/MinigamePopup.h"
#include "minigames/kinds/slider/MinigameSlider.h"
#include "plays/player/Finger.h"
#include "plays/player/Puzzles.h"
#include "ui/widgets/Button.h"

namespace {

constexpr std::pair<SliderDirection, MinigamePad> PUSHES[] = {{SliderDirection::Up, MinigamePad::Up},
                                                              {SliderDirection::Down, MinigamePad::Down},
                                                              {SliderDirection::Left, MinigamePad::Left},
                                                              {SliderDirection::Right, MinigamePad::Right}};

// The first push of the shortest way home, or else of the shortest to something that can be broken.
std::optional<MinigamePad> NextPush(const SlideFloor& floor, SlideCell from) {
    struct Step {
        SlideCell cell;
        std::optional<MinigamePad> first;
    };
    // Both the queue and the list of cells already seen; cells come in order of their number of
    // pushes, so the first way found is a shortest one.
    std::vector<Step> steps = {{from, {}}};
    std::optional<MinigamePad> towardsBox;
    for (size_t next = 0; next < steps.size(); ++next) {
        // A copy, because push_back below may move the elements.
        const Step step = steps[next];
        for (const auto& [direction, pad] : PUSHES) {
            const Slide slide = floor.Push(step.cell, direction);
            // Handed on from the start: if Up and then Left leads home, the answer is Up.
            const MinigamePad first = step.first.value_or(pad);
            if (slide.end == Slide::End::Home) return first;
            if (slide.end == Slide::End::Lost || slide.cell == step.cell) continue;
            // Checked before known cells are skipped, as a push that ends on one may still hit a
            // box. The search goes on, since a way home counts for more.
            if (floor.At(slide.obstacle) == SlideFloor::CRUSHABLE && !towardsBox) towardsBox = first;
            if (std::ranges::count(steps, slide.cell, &Step::cell)) continue;
            steps.push_back({slide.cell, first});
        }
    }
    // With neither home nor a box in reach, any push that moves will do; steps[1] holds the first
    // of them. Nothing is returned when no push moves it.
    return towardsBox ? towardsBox : steps.size() > 1 ? steps[1].first : std::nullopt;
}

const Puzzle<MinigameSlider> BARREL([](MinigameSlider& slider) {
    if (slider.IsMoving() || slider.Floor().At(slider.Cell()) == SlideFloor::TARGET) return;
    if (const auto pad = NextPush(slider.Floor(), slider.Cell()))
        Finger::Tap(*slider.minigamePopup->pads.at(*pad)->object);
});

}  // namespace
