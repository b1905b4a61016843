/*
 * Tests a puzzle in which a pushed slider glides until something stops it. The plain floor logic
 * is checked on a small drawn grid, then a real layout is played through the popup's pad and by
 * taps. One test searches the real floor for dead ends without moving the barrel, by copying the
 * floor and following the pushes from stop to stop.
 */
#include <deque>

#include "minigames/MinigameManager.h"
#include "minigames/MinigamePopup.h"
#include "minigames/kinds/slider/MinigameSlider.h"
#include "plays/player/Finger.h"
#include "support/PlaceTest.h"
#include "ui/UIManager.h"

namespace {

TEST(SlideFloorTest, SendsTheSliderToWhateverStopsIt) {
    using enum SliderDirection;
    // Cells are given as column and line, counted from 0 at the top left, so {4, 1} is the plus
    // sign.
    const SlideFloor floor({
        ".o...",
        ".@..+",
        "..X.o",
        "#....",
    });
    const struct {
        SlideCell from;
        // A slide that is blocked at once stops where it began. A lost one reports the last cell
        // on the floor and, as obstacle, the first cell outside it, while at home both are the
        // target.
        SliderDirection direction;
        Slide::End end;
        SlideCell cell, obstacle;
    } CASES[] = {
        // clang-format off
        {{1, 1}, Up,    Slide::End::Stopped, {1, 1}, {1, 0}},
        {{1, 1}, Right, Slide::End::Stopped, {3, 1}, {4, 1}},
        {{1, 1}, Left,  Slide::End::Lost,    {0, 1}, {-1, 1}},
        {{1, 1}, Down,  Slide::End::Lost,    {1, 3}, {1, 4}},
        {{0, 0}, Down,  Slide::End::Stopped, {0, 2}, {0, 3}},
        {{0, 2}, Right, Slide::End::Home,    {2, 2}, {2, 2}},
        {{2, 0}, Down,  Slide::End::Home,    {2, 2}, {2, 2}},
        // clang-format on
    };
    for (const auto& [from, direction, end, cell, obstacle] : CASES) {
        const Slide slide = floor.Push(from, direction);
        EXPECT_EQ(slide.end, end);
        EXPECT_EQ(slide.cell, cell);
        EXPECT_EQ(slide.obstacle, obstacle);
    }
}

// The wet stones of the lighthouse's cellar.
class SliderTest : public PlaceTest {
protected:
    using enum SliderDirection;

    void SetUp() override {
        layout = R"({"name": "Stones", "from": "Minigames/WetStones"})";
        Open();
        game = dynamic_cast<MinigameSlider*>(M::MGM()->Find("Stones"));
        game->Init(MinigameSetup());
    }

    void Push(SliderDirection direction) {
        // Indexed by the value of SliderDirection, so the order here has to follow that enum.
        constexpr MinigamePad PADS[] = {MinigamePad::Up, MinigamePad::Down, MinigamePad::Left, MinigamePad::Right};
        M::UI()->minigamePopup1024x768->padPressed.Raise(PADS[static_cast<int>(direction)]);
        // Waits for the glide to end, so the cell read after a push is where the slider came to
        // rest.
        ASSERT_TRUE(StepUntil([&] { return !game->IsMoving(); }));
    }

    Ref<MinigameSlider> game;
};

TEST_F(SliderTest, BreaksTheBoxAndReachesTheCradle) {
    for (const bool again : {false, true}) {
        SCOPED_TRACE(again);
        const SlideCell start = game->Cell();
        Push(Right);
        // The slider already stands beside the box at {4, 4}. Only arriving with a run counts as a
        // hit, which is why it goes left and comes back to break it.
        Push(Right);
        EXPECT_EQ(game->Cell(), (SlideCell{3, 4})) << "the box stands, and a push against it does nothing";
        Push(Left);
        Push(Right);
        Push(Right);
        EXPECT_EQ(game->Cell(), (SlideCell{8, 4})) << "the box is gone";

        game->OnMinigameRestart();
        EXPECT_EQ(game->Cell(), start);
        EXPECT_EQ(game->Floor().At({4, 4}), SlideFloor::FREE) << "and stays gone";
        // This is the way home once the box is gone. The new launch afterwards brings the box
        // back, and the second round repeats it from there.
        for (const SliderDirection direction : {Right, Down, Right, Up, Left}) Push(direction);
        game->OnMinigameFinish(false);
        game->Init(MinigameSetup());
        EXPECT_EQ(game->Floor().At({4, 4}), SlideFloor::CRUSHABLE);
    }
    // The first three pushes break the box, and the other five are the same way home.
    for (const SliderDirection direction : {Right, Left, Right, Right, Down, Right, Up, Left}) Push(direction);
    EXPECT_EQ(game->Floor().At(game->Cell()), SlideFloor::TARGET);
    Push(Up);
    EXPECT_TRUE(StepUntil([&] { return !game->IsActive(); }, 5));
}

// With the box or without it, from wherever the barrel can get to.
TEST_F(SliderTest, CannotBeSpoilt) {
    for (const bool hasBox : {true, false}) {
        // Works on a copy, so clearing the box does not touch the running game.
        SlideFloor floor = game->Floor();
        if (!hasBox) floor.Clear(floor.Find(SlideFloor::CRUSHABLE));
        const auto reachesTarget = [&](SlideCell from, std::vector<SlideCell>* seenCells) {
            std::deque<SlideCell> open = {from};
            std::vector<SlideCell> seen = {from};
            bool isHome = false;
            // Visits the cells where a slide can stop, nearest first. Cells already seen are not
            // queued again, so loops in the floor cannot keep the search going, and lost slides
            // are not followed because they lead back to the start.
            for (; !open.empty(); open.pop_front()) {
                for (const SliderDirection direction : {Up, Down, Left, Right}) {
                    const Slide slide = floor.Push(open.front(), direction);
                    // The box breaks as soon as it is hit often enough, and the other round looks at that floor.
                    isHome |= slide.end == Slide::End::Home || floor.At(slide.obstacle) == SlideFloor::CRUSHABLE;
                    if (slide.end != Slide::End::Stopped || std::ranges::count(seen, slide.cell)) continue;
                    seen.push_back(slide.cell);
                    open.push_back(slide.cell);
                }
            }
            if (seenCells) *seenCells = seen;
            return isHome;
        };
        std::vector<SlideCell> cells;
        EXPECT_TRUE(reachesTarget(game->Cell(), &cells));
        // Reaching the target from the start is not enough: it must also be reachable from each
        // stop the player can get to.
        for (const SlideCell cell : cells)
            EXPECT_TRUE(reachesTarget(cell, nullptr)) << cell.column << ", " << cell.line;
    }
}

TEST_F(SliderTest, ABarrelThatLeavesTheFloorStartsOver) {
    const SlideCell start = game->Cell();
    Push(Down);
    EXPECT_EQ(game->Cell(), (SlideCell{1, 6}));
    // Going up from {1, 6} runs past the start and off the floor, which puts the barrel back.
    Push(Up);
    EXPECT_EQ(game->Cell(), start);
    Push(Right);
    EXPECT_EQ(game->Cell(), (SlideCell{3, 4}));
}

TEST_F(SliderTest, ATapOnTheFloorPushesTheBarrelThere) {
    StepSeconds(.5);
    const auto tapBeside = [&](Vec2 way) {
        Finger::Tap(Finger::PlaceInFrame(game->slider->Position().XY() + way));
        StepSeconds(.1);
        ASSERT_TRUE(StepUntil([&] { return !game->IsMoving(); }));
    };
    // The larger part of the offset decides: 1.5 across beats .4 up and pushes right, then 2 up
    // beats .3 left. Up leads to smaller lines, from 4 to 1.
    tapBeside({1.5f, .4f});
    EXPECT_EQ(game->Cell(), (SlideCell{3, 4}));
    tapBeside({-.3f, 2});
    EXPECT_EQ(game->Cell(), (SlideCell{3, 1}));
}

}  // namespace
