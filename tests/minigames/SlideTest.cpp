#include "engine/graphics/SpriteRenderer.h"
#include "engine/widgets/controls/Slider.h"
#include "minigames/MinigameManager.h"
#include "minigames/kinds/MinigameSlide.h"
#include "plays/player/Finger.h"
#include "support/PlaceTest.h"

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

TEST_F(SlideTest, TheClothWipesOnlyWhatItTouches) {
    auto& polish = Begin(R"({"name": "Puzzle", "layer": "Minigame",
      "MinigameSlide": {"stains": ["High", "Low"], "cloth": "Cloth"}, "children": [
        {"name": "High", "position": [0, 2], "SpriteRenderer": {}}, {"name": "Low", "position": [0, -2], "SpriteRenderer": {}},
        {"name": "PolishTrack", "size": [4, 1], "Slider": {"interactable": false, "knob": "Cloth"}, "MinigameElementSlider": {"handle": "Pane"},
         "children": [{"name": "Cloth"}]},
        {"name": "Pane", "position": [0, 0, -1], "layer": "Minigame", "BoxCollider": {"size": [10, 7]}, "ClickCallback": {}}]})");
    StepSeconds(.5);
    const auto rub = [&](float height) {
        std::vector<Vec2> way;
        for (int stroke = 0; stroke < 6; ++stroke)
            way.push_back(Finger::PlaceInFrame({stroke % 2 ? 1.f : -1.f, height}));
        Finger::Trace(way, 1);
        while (Finger::Move()) Step();
    };
    Finger::Hold(Finger::PlaceInFrame({0, 2}), .2f);  // a touch is no rub
    while (Finger::Move()) Step();
    rub(-2);
    EXPECT_EQ(At<SpriteRenderer>("Low").color.a, 0);
    EXPECT_NEAR(At<SpriteRenderer>("High").color.a, 1, .001f);
    EXPECT_EQ(polish.SlidesLeft(), 1);
    rub(2);
    EXPECT_TRUE(StepUntil([&] { return !polish.IsActive(); }, 3));
}

TEST_F(SlideTest, APaneWithoutStainsIsClean) {
    const auto& polish =
        Begin(R"({"name": "Puzzle", "MinigameSlide": {"cloth": "Cloth"}, "children": [{"name": "Cloth"}]})");
    EXPECT_TRUE(StepUntil([&] { return !polish.IsActive(); }, 3));
}

}  // namespace
