/*
 * Tests the wheels, the pieces to turn and the letter to open. The rules for wheels are checked
 * first as plain geometry on GearTrain and Cog, without a level. The other tests use
 * LanternPuzzlesTest, whose Begin opens a level around one object and starts its game. They look
 * at what goes wrong at the edges: a deal that is solved already, a win at the last moment, a
 * movement or a hold cut short, and an animation that is not there.
 */
#include "input/ClickCallback.h"
#include "minigames/MinigameElementButton.h"
#include "minigames/MinigameManager.h"
#include "minigames/kinds/MinigameClickButton.h"
#include "minigames/kinds/MinigameRotatePuzzle.h"
#include "minigames/kinds/gears/GearTrain.h"
#include "minigames/kinds/gears/MinigameGears.h"
#include "support/PlaceTest.h"

namespace {

using enum RotationState;
using testing::ElementsAre;

// At a distance of 2 the outlines overlap (1.1 + 1.1 = 2.2), while an outline and the other's body
// do not (1.1 + .8 = 1.9). Changing either number can undo the examples below.
constexpr float OUTLINE = 1.1f, BODY = .8f;  // wheels of one size that mesh at a distance of 2

GearTrain DriveAt(std::initializer_list<Vec2> places) {
    std::vector<Cog> cogs;
    for (const Vec2 place : places) cogs.push_back({place, OUTLINE, BODY});
    return GearTrain::Drive(cogs);
}

TEST(GearTrainTest, NeighboursTurnAgainstEachOtherAndAGapEndsTheRow) {
    // The last wheel is 3 from its neighbour, more than the 2.2 that two outlines span, so it gets
    // no drive.
    const GearTrain row = DriveAt({{0, 0}, {2, 0}, {4, 0}, {7, 0}});
    EXPECT_THAT(row.turns, ElementsAre(RightRotation, LeftRotation, RightRotation, NotRotating));
    EXPECT_FALSE(row.jams);
}

TEST(GearTrainTest, AnOddRingJamsAndAnEvenOneDoesNot) {
    // The third wheel is about 2 from both others, so all three mesh, and no choice of directions
    // lets every pair turn against each other. In the square the diagonals are 2.83 apart, so just
    // the four sides mesh.
    EXPECT_TRUE(DriveAt({{0, 0}, {2, 0}, {1, 1.73f}}).jams);
    EXPECT_FALSE(DriveAt({{0, 0}, {2, 0}, {2, 2}, {0, 2}}).jams);
}

TEST(GearTrainTest, AWheelMayTouchAnotherWithItsTeethOnly) {
    const Cog first{{0, 0}, OUTLINE, BODY};
    EXPECT_FALSE(Collide(first, {{2, 0}, OUTLINE, BODY}));
    // The larger body reaches into the first wheel, as 1.3 + 1.1 = 2.4 is over 2. The small
    // outline falls short: .85 + 1.1 = 1.95.
    EXPECT_TRUE(Collide(first, {{2, 0}, 1.6f, 1.3f})) << "too large for its place";
    EXPECT_FALSE(Mesh(first, {{2, 0}, .85f, .55f})) << "too small";
}

class LanternPuzzlesTest : public PlaceTest {
protected:
    template <class T>
    T& Begin(std::string_view thing) {
        // The object in the layout has to be named Puzzle, or the lookup finds nothing to start.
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
    // The deal is random, so eight are played in a row, each Init dealing anew on the same object.
    for (int deal = 0; deal < 8; ++deal) {
        int presses = 0;
        for (const std::string_view piece : {"One", "Two"}) {
            for (; !MinigameRotatePuzzle::IsUpright(At(piece).Rotation(), 1); ++presses) {
                At<ClickCallback>(piece).Click(ActionButtonEventType::ButtonDown, {});
                At<ClickCallback>(piece).Click(ActionButtonEventType::ButtonUp, {});
                // A turn takes 0.1 seconds; the angle is read after it has ended, or a piece in
                // mid turn would get a press too many.
                StepSeconds(.2f);
            }
        }
        // Counted over both pieces: one may be dealt upright, but not both.
        EXPECT_GT(presses, 0);
        StepSeconds(1.1f);
        EXPECT_FALSE(puzzle.IsActive());
        puzzle.Init(MinigameSetup());
    }
    // The angle wraps round: 359.99 is 0.01 from upright and passes the tolerance of 1, while 330
    // is 30 away.
    for (const float upright : {0.f, 359.99f, 360.f, .5f}) EXPECT_TRUE(MinigameRotatePuzzle::IsUpright(upright, 1));
    EXPECT_FALSE(MinigameRotatePuzzle::IsUpright(330, 1));
}

TEST_F(LanternPuzzlesTest, WhatIsSolvedInTheLastSecondIsWon) {
    auto& puzzle = Begin<MinigameRotatePuzzle>(R"({"name": "Puzzle", "layer": "Minigame",
        "MinigameRotatePuzzle": {"elementButtons": ["One"], "rotationIncrement": 180, "rotationTime": 0.1}, "children": [
          {"name": "One", "ClickCallback": {}, "MinigameElementButton": {}}]})");
    // Ends the round that Begin started, so that the limits set here apply to a fresh one.
    puzzle.OnMinigameSkip();
    puzzle.star1Treshold = 3;
    puzzle.scorePerStar = 10;
    std::string report;
    // The level stands still from here on, yet the game's own clock and turns have to run.
    M::LM()->Pause();
    puzzle.Init({.rewardType = RewardMinigameType::coinBasedMinigame,
                 .onFail = [&] { report = "fail"; },
                 .onSuccess = [&] { report = "success"; }});
    // With steps of 180 a single press rights the one piece. It comes at 2.5 and is done by 2.6,
    // before the limit of 3, and the wait then runs to 4, so the report must be the win and not
    // the time running out.
    StepSeconds(2.5);
    for (const auto event : {ActionButtonEventType::ButtonDown, ActionButtonEventType::ButtonUp})
        At<ClickCallback>("One").Click(event, {});
    StepSeconds(1.5);
    EXPECT_EQ(report, "success");
}

TEST_F(LanternPuzzlesTest, WheelsComeBackFromAStrainAndFromAHandThatWasCutShort) {
    auto& works = Begin<MinigameGears>(R"({"name": "Puzzle", "from": "Minigames/Clockwork"})");
    const float atRest = At("Drum").Rotation();
    // Each play begins .2 seconds after the last. If a strain took the wheel's present angle for
    // its rest, the error would add up over the three, and the drum would not come back to atRest.
    for (int play = 0; play < 3; ++play) {
        works.OnPlayButtonMinigame();
        StepSeconds(.2);
        EXPECT_NE(At("Drum").Rotation(), atRest);
    }
    StepSeconds(1);
    EXPECT_NEAR(At("Drum").Rotation(), atRest, .01f);

    At<ClickCallback>("Steel").Click(ActionButtonEventType::ButtonDown, {});
    EXPECT_GT(At("Steel").Scale().x, 1);
    // Closed while the wheel is still held and enlarged; no release will come, so the new start
    // has to restore its size.
    works.OnCloseMiniGameByX();
    works.Init(MinigameSetup());
    EXPECT_EQ(At("Steel").Scale(), Vec2(1, 1));
}

TEST_F(LanternPuzzlesTest, ALetterThatCannotUnrollIsOpen) {
    // A controller without any content: it is reported as an error, and there is no animation
    // whose end could be waited for.
    WriteContent("resources/Blank.controller.json", "{}");
    auto& letter = Begin<MinigameClickButton>(
        R"({"name": "Puzzle", "MinigameClickButton": {}, "Animator": {"controller": "Blank"}, "MinigameElementButton": {}})");
    EXPECT_THAT(TakeErrors(), testing::Contains(testing::HasSubstr("Blank")));
    letter.OnButtonUp(&At<MinigameElementButton>("Puzzle"));
    // No frame is stepped after the press, so the letter has to count as open at once.
    EXPECT_FALSE(letter.IsActive());
}

}  // namespace
