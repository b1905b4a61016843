/*
 * Tests a polishing minigame in which moving a slider from one end to the other counts as a slide.
 * The first test sets slider values directly and checks the counting over two launches. The second
 * strokes the picture with a finger and compares the popup's counter and the stains still visible
 * after each stroke.
 */
#include "engine/graphics/SpriteRenderer.h"
#include "engine/widgets/controls/Slider.h"
#include "minigames/MinigameManager.h"
#include "minigames/MinigamePopup.h"
#include "minigames/kinds/MinigameSlide.h"
#include "plays/player/Finger.h"
#include "support/PlaceTest.h"
#include "ui/UIManager.h"
#include "ui/widgets/Text.h"

namespace {

class SlideTest : public PlaceTest {
protected:
    MinigameSlide& Begin(std::string_view thing) {
        layout = thing;
        Open();
        Minigame* const game = M::MGM()->Find("Puzzle");
        game->Init(MinigameSetup());
        return dynamic_cast<MinigameSlide&>(*game);
    }
};

TEST_F(SlideTest, OnlyEndsInTurnCountAsSlidesAndASecondLaunchCountsAnew) {
    auto& polish = Begin(
        R"({"name": "Puzzle", "layer": "Minigame", "MinigameSlide": {"requiredSlides": 3}, "children": [
          {"name": "PolishTrack", "size": [4, 1], "Slider": {"interactable": false}, "MinigameElementSlider": {}}]})");
    Slider& track = At<Slider>("PolishTrack");
    for (int launch = 0; launch < 2; ++launch) {
        // Only the way from 0 to 1 counts here: .5 and .9 are no ends, and the last 1 repeats the
        // end already reached. In the second launch the first 0 would count too if the old end
        // were remembered.
        for (const float value : {.5f, 0.f, .9f, 1.f, .5f, 1.f}) track.SetValue(value);
        EXPECT_EQ(polish.SlidesLeft(), 2);
        track.SetValue(0);
        track.SetValue(1);
        EXPECT_EQ(polish.SlidesLeft(), 0);
        StepSeconds(1.1f);
        EXPECT_FALSE(polish.IsActive());
        polish.Init(MinigameSetup());
    }
}

TEST_F(SlideTest, EachSlideWipesTheStainsThatAreNearestToTheHand) {
    Begin(
        R"({"name": "Puzzle", "layer": "Minigame", "MinigameSlide": {"requiredSlides": 3, "stains": ["Low", "High", "Left", "Right"]},
      "children": [
        {"name": "High", "position": [0, 2], "SpriteRenderer": {}}, {"name": "Low", "position": [0, -2], "SpriteRenderer": {}},
        {"name": "Left", "position": [-2, 0], "SpriteRenderer": {}}, {"name": "Right", "position": [2, 0], "SpriteRenderer": {}},
        {"name": "PolishTrack", "size": [4, 1], "Slider": {"interactable": false}, "MinigameElementSlider": {"handle": "Pane"}},
        {"name": "Pane", "position": [0, 0, -1], "layer": "Minigame", "BoxCollider": {"size": [10, 7]}, "ClickCallback": {}}]})");
    StepSeconds(.5);
    const MinigamePopup& frame = *M::UI()->minigamePopup1024x768;
    const auto leftAfter = [&](std::initializer_list<Vec2> way) {
        std::vector<Vec2> strokes;
        for (const Vec2 place : way) strokes.push_back(Finger::PlaceInFrame(place));
        Finger::Trace(strokes, .4f);
        while (Finger::Move()) Step();
        StepSeconds(.3f);
        std::string left = frame.counter->GetText();
        // The names are listed in this fixed order, whatever their order in the layout, and a
        // stain counts as gone once its alpha is 0.
        for (const char* stain : {"High", "Low", "Left", "Right"})
            if (At<SpriteRenderer>(stain).color.a > 0) left += Concat(' ', stain);
        return left;
    };
    EXPECT_EQ(leftAfter({{-3, 0}, {1, 0}}), "x 3 High Low Left Right") << "it has not reached the end";
    // From the hand at (3, 2), Right is about 2.2 away and High 3, while Low and Left are 5 or
    // more. Four stains over three slides make this one wipe two, and the later ones wipe one
    // each.
    EXPECT_EQ(leftAfter({{1, 2}, {3, 2}}), "x 2 Low Left");
    EXPECT_EQ(leftAfter({{3, 0}, {-3, 0}}), "x 1 Low");
    EXPECT_EQ(leftAfter({{-3, 0}, {3, 0}}), "x 0");
    EXPECT_TRUE(StepUntil([] { return M::LM()->IsMainGameplayCurrent(); }, 3));
}

}  // namespace
