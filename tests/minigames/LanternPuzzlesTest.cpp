#include "engine/graphics/SpriteRenderer.h"
#include "engine/widgets/controls/Slider.h"
#include "input/ClickCallback.h"
#include "minigames/MinigameElementButton.h"
#include "minigames/MinigameElementSlider.h"
#include "minigames/MinigameManager.h"
#include "minigames/kinds/MinigameClickButton.h"
#include "minigames/kinds/MinigameRotatePuzzle.h"
#include "minigames/kinds/MinigameSlide.h"
#include "minigames/kinds/gears/GearTrain.h"
#include "minigames/kinds/gears/MinigameGears.h"
#include "plays/player/Finger.h"
#include "support/PlaceTest.h"

namespace {

using enum RotationState;
using testing::ElementsAre;

constexpr float OUTLINE = 1.1f, BODY = .8f;  // wheels of one size that mesh at a distance of 2

GearTrain DriveAt(std::initializer_list<Vec2> places) {
    std::vector<Cog> cogs;
    for (const Vec2 place : places) cogs.push_back({place, OUTLINE, BODY});
    return GearTrain::Drive(cogs);
}

TEST(GearTrainTest, NeighboursTurnAgainstEachOtherAndAGapEndsTheRow) {
    const GearTrain row = DriveAt({{0, 0}, {2, 0}, {4, 0}, {7, 0}});
    EXPECT_THAT(row.turns, ElementsAre(RightRotation, LeftRotation, RightRotation, NotRotating));
    EXPECT_FALSE(row.jams);
}

TEST(GearTrainTest, AnOddRingJamsAndAnEvenOneDoesNot) {
    EXPECT_TRUE(DriveAt({{0, 0}, {2, 0}, {1, 1.73f}}).jams);
    EXPECT_FALSE(DriveAt({{0, 0}, {2, 0}, {2, 2}, {0, 2}}).jams);
}

TEST(GearTrainTest, AWheelMayTouchAnotherWithItsTeethOnly) {
    const Cog first{{0, 0}, OUTLINE, BODY};
    EXPECT_FALSE(Collide(first, {{2, 0}, OUTLINE, BODY}));
    EXPECT_TRUE(Collide(first, {{2, 0}, 1.6f, 1.3f})) << "too large for its place";
    EXPECT_FALSE(Mesh(first, {{2, 0}, .85f, .55f})) << "too small";
}

class LanternPuzzlesTest : public PlaceTest {
protected:
    template <class T>
    T& Begin(std::string_view thing) {
        layout = thing;
        Open();
        Minigame* const game = M::MGM()->Find("Puzzle");
        game->Init(MinigameSetup());
        return dynamic_cast<T&>(*game);
    }
};

TEST_F(LanternPuzzlesTest, NoDealIsSolvedAndEveryPieceComesUprightByPresses) {
    auto& puzzle = Begin<MinigameRotatePuzzle>(R"({"name": "Puzzle", "layer": "Minigame",
        "MinigameRotatePuzzle": {"elementButtons": ["One", "Two"], "rotationIncrement": 90, "rotationTime": 0.1}, "children": [
          {"name": "One", "ClickCallback": {}, "MinigameElementButton": {}}, {"name": "Two", "ClickCallback": {}, "MinigameElementButton": {}}]})");
    for (int deal = 0; deal < 8; ++deal) {
        int presses = 0;
        for (const std::string_view piece : {"One", "Two"}) {
            for (; !MinigameRotatePuzzle::IsUpright(At(piece).Rotation(), 1); ++presses) {
                At<ClickCallback>(piece).Click(ActionButtonEventType::ButtonDown, {});
                At<ClickCallback>(piece).Click(ActionButtonEventType::ButtonUp, {});
                StepSeconds(.2f);
            }
        }
        EXPECT_GT(presses, 0);
        StepSeconds(1.1f);
        EXPECT_FALSE(puzzle.IsActive());
        puzzle.Init(MinigameSetup());
    }
    for (const float upright : {0.f, 359.99f, 360.f, .5f}) EXPECT_TRUE(MinigameRotatePuzzle::IsUpright(upright, 1));
    EXPECT_FALSE(MinigameRotatePuzzle::IsUpright(330, 1));
}

TEST_F(LanternPuzzlesTest, WhatIsSolvedInTheLastSecondIsWon) {
    auto& puzzle = Begin<MinigameRotatePuzzle>(R"({"name": "Puzzle", "layer": "Minigame",
        "MinigameRotatePuzzle": {"elementButtons": ["One"], "rotationIncrement": 180, "rotationTime": 0.1}, "children": [
          {"name": "One", "ClickCallback": {}, "MinigameElementButton": {}}]})");
    puzzle.OnMinigameSkip();
    puzzle.star1Treshold = 3;
    puzzle.scorePerStar = 10;
    std::string report;
    M::LM()->Pause();
    puzzle.Init({.rewardType = RewardMinigameType::coinBasedMinigame,
                 .onFail = [&] { report = "fail"; },
                 .onSuccess = [&] { report = "success"; }});
    StepSeconds(2.5);
    for (const auto event : {ActionButtonEventType::ButtonDown, ActionButtonEventType::ButtonUp})
        At<ClickCallback>("One").Click(event, {});
    StepSeconds(1.5);
    EXPECT_EQ(report, "success");
}

TEST_F(LanternPuzzlesTest, WheelsComeBackFromAStrainAndFromAHandThatWasCutShort) {
    auto& works = Begin<MinigameGears>(R"({"name": "Puzzle", "from": "Minigames/Clockwork"})");
    const float atRest = At("Drum").Rotation();
    for (int play = 0; play < 3; ++play) {
        works.OnPlayButtonMinigame();
        StepSeconds(.2);
        EXPECT_NE(At("Drum").Rotation(), atRest);
    }
    StepSeconds(1);
    EXPECT_NEAR(At("Drum").Rotation(), atRest, .01f);

    At<ClickCallback>("Steel").Click(ActionButtonEventType::ButtonDown, {});
    EXPECT_GT(At("Steel").Scale().x, 1);
    works.OnCloseMiniGameByX();
    works.Init(MinigameSetup());
    EXPECT_EQ(At("Steel").Scale(), Vec2(1, 1));
}

TEST_F(LanternPuzzlesTest, OnlyEndsInTurnCountAsSlidesAndASecondLaunchCountsAnew) {
    auto& polish = Begin<MinigameSlide>(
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

TEST_F(LanternPuzzlesTest, TheClothWipesOnlyWhatItTouches) {
    auto& polish = Begin<MinigameSlide>(R"({"name": "Puzzle", "layer": "Minigame",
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

TEST_F(LanternPuzzlesTest, APaneWithoutStainsIsCleanAndALetterThatCannotUnrollIsOpen) {
    const auto& polish = Begin<MinigameSlide>(
        R"({"name": "Puzzle", "MinigameSlide": {"cloth": "Cloth"}, "children": [{"name": "Cloth"}]})");
    EXPECT_TRUE(StepUntil([&] { return !polish.IsActive(); }, 3));

    WriteContent("resources/Blank.controller.json", "{}");
    auto& letter = Begin<MinigameClickButton>(
        R"({"name": "Puzzle", "MinigameClickButton": {}, "Animator": {"controller": "Blank"}, "MinigameElementButton": {}})");
    EXPECT_THAT(TakeErrors(), testing::Contains(testing::HasSubstr("Blank")));
    letter.OnButtonUp(&At<MinigameElementButton>("Puzzle"));
    EXPECT_FALSE(letter.IsActive());
}

}  // namespace
