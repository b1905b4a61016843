#include "engine/base/Random.h"
#include "engine/graphics/SpriteRenderer.h"
#include "input/ClickCallback.h"
#include "minigames/MinigameManager.h"
#include "minigames/kinds/BuildPathElement.h"
#include "minigames/kinds/MinigameBuildPath.h"
#include "plays/player/Finger.h"
#include "support/PlaceTest.h"

namespace {

TEST(FitsPathTest, KnowsPiecesWithOneTwoAndAnyDirections) {
    using enum Dir;
    const struct {
        std::vector<Dir> correct, fitting;
    } CASES[] = {{{}, {N, E, S, W}}, {{S}, {S}}, {{W, E}, {E, W}}, {{N, E, S}, {}}};
    for (const auto& [correct, fitting] : CASES)
        for (const Dir dir : DIRS) EXPECT_EQ(FitsPath(correct, dir), std::ranges::count(fitting, dir) == 1);
}

// The oil pipe of the lighthouse's cellar.
class BuildPathTest : public PlaceTest {
protected:
    static void Press(const BuildPathElement& piece) {
        piece.object->Get<ClickCallback>()->Click(ActionButtonEventType::ButtonUp, {});
    }
};

TEST_F(BuildPathTest, WhateverIsDealtCanBeJoinedAndIsNotJoinedYet) {
    layout = R"({"name": "Pipe", "from": "Minigames/OilPipe"},
        {"name": "Stub", "layer": "Minigame", "MinigameBuildPath": {"finishDelay": 0.5}, "children": [
          {"name": "Only", "BoxCollider": {}, "ClickCallback": {}, "BuildPathElement": {"correctDirections": ["N", "S"]}}]})";
    Open();
    for (const std::string_view name : {"Pipe", "Stub"}) {
        auto& game = dynamic_cast<MinigameBuildPath&>(*M::MGM()->Find(name));
        for (int deal = 0; deal < 6; ++deal) {
            SCOPED_TRACE(Concat(name, " ", deal));
            game.Init(MinigameSetup());
            ASSERT_FALSE(game.CheckIfWin());
            const auto pieces = game.object->FindAllBelow<BuildPathElement>();
            for (const BuildPathElement* piece : pieces)
                for (int turn = 0; turn < DIR_COUNT && !piece->IsCorrect(); ++turn) Press(*piece);
            ASSERT_TRUE(game.CheckIfWin());
            Press(*pieces.front());
            game.OnMinigameRestart();
            EXPECT_TRUE(game.CheckIfWin()) << "what is joined stays so";
            EXPECT_TRUE(StepUntil([&] { return !game.IsActive(); }, 5));
        }
    }
}

TEST_F(BuildPathTest, TheOilComesAsFarAsThePiecesFit) {
    layout = R"({"name": "Pipe", "from": "Minigames/OilPipe"})";
    Open();
    M::MGM()->Find("Pipe")->Init(MinigameSetup());
    const auto turnUntil = [](std::string_view piece, bool isCorrect) {
        auto& element = At<BuildPathElement>(piece);
        while (element.IsCorrect() != isCorrect) Press(element);
    };
    for (const std::string_view piece : {"Piece3", "Piece2", "Piece1"}) turnUntil(piece, true);
    turnUntil("Piece4", false);
    StepSeconds(1);
    const auto oil = [](std::string_view piece) { return At<SpriteRenderer>(Concat(piece, "/Oil")).color.a; };
    EXPECT_EQ(oil("Piece3"), 1);
    EXPECT_EQ(oil("Piece4"), 0);
    turnUntil("Piece1", false);
    StepSeconds(1);
    EXPECT_EQ(oil("Piece3"), 0);
}

TEST_F(BuildPathTest, ARestartTurnsAllPiecesBack) {
    layout = R"({"name": "Pipe", "from": "Minigames/OilPipe"})";
    Open();
    Minigame& game = *M::MGM()->Find("Pipe");
    game.Init(MinigameSetup());
    const auto pieces = game.object->FindAllBelow<BuildPathElement>();
    const auto directions = [&] {
        std::string all;
        for (const BuildPathElement* piece : pieces) all += EnumName(piece->currentDirection);
        return all;
    };
    const std::string start = directions();
    for (const int piece : {0, 1, 1, 5}) Press(*pieces[piece]);
    EXPECT_NE(directions(), start);
    game.OnMinigameRestart();
    EXPECT_EQ(directions(), start);
}

TEST_F(BuildPathTest, APressThatSlidesOffTurnsThePieceWhereItBegan) {
    layout = R"({"name": "Pipe", "from": "Minigames/OilPipe"})";
    Open();
    M::MGM()->Find("Pipe")->Init(MinigameSetup());
    StepSeconds(1);
    auto &pressed = At<BuildPathElement>("Piece5"), &neighbour = At<BuildPathElement>("Piece6");
    pressed.SetStableRotation(Dir::N);
    neighbour.SetStableRotation(Dir::N);
    Finger::Drag(Finger::PlaceOf(*pressed.object), Finger::PlaceOf(*neighbour.object));
    while (Finger::Move()) Step();
    Step();
    EXPECT_EQ(pressed.currentDirection, Dir::E);
    EXPECT_EQ(neighbour.currentDirection, Dir::N);
}

TEST_F(BuildPathTest, APieceTurnsTheShortWayHoweverFastItIsPressed) {
    layout = R"({"name": "Pipe", "from": "Minigames/OilPipe"})";
    Open();
    M::MGM()->Find("Pipe")->Init(MinigameSetup());
    auto& piece = At<BuildPathElement>("Piece1");
    piece.SetStableRotation(Dir::S);
    Press(piece);
    StepSeconds(.05);
    Press(piece);
    Press(piece);
    EXPECT_EQ(piece.currentDirection, Dir::E);
    StepSeconds(1);
    EXPECT_NEAR(piece.object->Rotation(), 270, .01f);
}

}  // namespace
