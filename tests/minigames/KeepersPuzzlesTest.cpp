/*
 * Tests four kinds of minigame on small layouts written in place: pulling a latch, sorting things
 * into slots, dragging pieces and walking to marked spots. Begin builds the layout, opens the
 * level and starts the game, and the tests then send button events straight to the parts. Ends,
 * skips and closes in the middle of a movement are followed by a new Init on the same object,
 * because nothing of the old round may leak into the next. Where a movement or a delay is
 * involved, frames have to be stepped before the result is checked.
 */
#include "engine/queries/Collider.h"
#include "engine/widgets/controls/Slider.h"
#include "input/ClickCallback.h"
#include "minigames/MinigameElementSlider.h"
#include "minigames/MinigameManager.h"
#include "minigames/kinds/MinigameDRAGANDDROP.h"
#include "minigames/kinds/MinigameGoTo.h"
#include "minigames/kinds/MinigameSORTITEMS.h"
#include "minigames/kinds/MinigameSTRUGGLE.h"
#include "support/PlaceTest.h"
#include "world/operatives/Operative.h"

namespace {

using enum ActionButtonEventType;

// The kinds that the lighthouse's first level is made of, as pieces of a test.
class KeepersPuzzlesTest : public PlaceTest {
protected:
    // T chooses both the component written into the JSON and the type handed back. The object has
    // to be called Puzzle, since it is looked up by that name, and the reference cast throws if
    // another kind is found.
    template <class T>
    T& Begin(std::string_view fields, std::string_view parts) {
        layout = Concat(R"({"name": "Puzzle", "layer": "Minigame", ")", ClassOf<T>().name, R"(": {)", fields,
                        R"(}, "children": [)", parts, "]}");
        Open();
        game = M::MGM()->Find("Puzzle");
        game->Init(MinigameSetup());
        return dynamic_cast<T&>(*game);
    }

    static void Send(std::string_view part, ActionButtonEventType event, Vec2 pointer = {}) {
        At<ClickCallback>(part).Click(event, pointer);
    }
    // Both events come within one frame, so nothing that needs time has moved when this returns.
    static void Press(std::string_view part) {
        Send(part, ButtonDown);
        Send(part, ButtonUp);
    }
    static Vec2 Spot(std::string_view part) { return At(part).Position().XY(); }

    Ref<Minigame> game;
};

class StruggleTest : public KeepersPuzzlesTest {
protected:
    // With a targetDistance of 10, a pull of 2 units is worth 0.2 on the slider and a tap 0.8 / 10
    // = 0.08.
    void SetUp() override {
        Begin<MinigameSTRUGGLE>(R"("targetDistance": 10, "dragRange": 2, "tapDistance": 0.8)", R"(
          {"name": "LatchBar", "Slider": {}, "MinigameElementSlider": {"handle": "Latch"}, "children": [
            {"name": "Latch", "CircleCollider": {"radius": 0.4}, "ClickCallback": {}}]})");
    }

    // One pull of so many units, a frame for each tenth of it.
    void Pull(float length) {
        Send("Latch", ButtonDown, {5, 1});
        // Ten holds with a frame after each, because the latch is to follow a moving hand; a pull
        // of 6 goes .6 further in each frame.
        for (int step = 1; step <= 10; ++step) {
            Send("Latch", ButtonHold, {5 + length * step / 10, 1});
            Step();
        }
        Send("Latch", ButtonUp, {5 + length, 1});
    }
    static float Value() { return At<Slider>("LatchBar").GetValue(); }
    static float Reach() { return At<CircleCollider>("Latch").radius; }
};

TEST_F(StruggleTest, MovesByShortPullsAndSinksBetweenThem) {
    Pull(2);
    EXPECT_NEAR(Value(), .2f, .01f);
    // A pull the wrong way counts for nothing, rather than taking off the 0.2 just won.
    Pull(-2);
    EXPECT_NEAR(Value(), .2f, .01f) << "it is never pushed back";
    StepSeconds(1);
    // Left alone for a second it loses about 0.075, so a player who rests too long falls back.
    EXPECT_NEAR(Value(), .125f, .01f);

    // The dragRange is 2, so of these 6 units less than 2 may count, which is less than 0.2. The
    // hand slipping off must also give the latch its normal size back.
    Pull(6);
    EXPECT_LT(Value(), .125f + .2f) << "the hand slips off before it has gone too far";
    EXPECT_FLOAT_EQ(Reach(), .4f);
    // Each pull stays just under the dragRange and is worth up to 0.19. Ten are a bound to keep a
    // latch that does not move from looping forever.
    for (int pull = 0; pull < 10 && Value() < 1; ++pull) Pull(1.9f);
    EXPECT_EQ(Value(), 1);
    // The end comes a moment after the slider is full, not in the same frame.
    EXPECT_TRUE(game->IsActive());
    StepSeconds(.6f);
    EXPECT_FALSE(game->IsActive());
}

TEST_F(StruggleTest, ATapMovesItALittleAndTellsOnceThatItGivesWay) {
    int told = 0;
    dynamic_cast<MinigameSTRUGGLE&>(*game).onMoved.Subscribe(&listener, [&] { ++told; });
    Send("Latch", ButtonDown, {5, 1});
    EXPECT_EQ(told, 0);
    // Down and up at the same point make a tap, which is counted on release.
    Send("Latch", ButtonUp, {5, 1});
    EXPECT_NEAR(Value(), .08f, .001f);
    Pull(1);
    Pull(1);
    // The tap and the two pulls all move the latch, yet the listener hears of it a single time.
    EXPECT_EQ(told, 1);
}

TEST_F(StruggleTest, BeginsAnewAfterAnEndInMidPull) {
    Pull(1.9f);
    Send("Latch", ButtonDown, {5, 1});
    // While it is held, the latch's collider grows from .4 to over 5, so the pointer can run ahead
    // without leaving it. The skip comes without a release, so Init has to find it at .4 again.
    EXPECT_GT(Reach(), 5);
    game->OnMinigameSkip();
    game->Init(MinigameSetup());
    EXPECT_EQ(Value(), 0);
    EXPECT_FLOAT_EQ(Reach(), .4f);
    Pull(1.9f);
    // One pull gives 0.19 at most; anything above .25 would be left over from the pull that was
    // cut off.
    EXPECT_LT(Value(), .25f);
}

TEST_F(KeepersPuzzlesTest, ThingsAreSortedInOneGoOrAllGoBack) {
    // The order of elementButtons is the order to press in, and each thing goes to the slot with
    // the same index: One to First at (0, 2). The starting places are mixed, so that a thing back
    // in its own place can be told from the others.
    Begin<MinigameSORTITEMS>(R"("elementButtons": ["One", "Two", "Three"], "slots": ["First", "Second", "Third"])", R"(
      {"name": "One", "position": [3, 0], "ClickCallback": {}, "MinigameElementButton": {}}, {"name": "First", "position": [0, 2]},
      {"name": "Two", "position": [1, 0], "ClickCallback": {}, "MinigameElementButton": {}}, {"name": "Second", "position": [1, 2]},
      {"name": "Three", "position": [2, 0], "ClickCallback": {}, "MinigameElementButton": {}}, {"name": "Third", "position": [2, 2]})");
    // The second launch repeats it all on the same object, to show that Init clears the progress
    // of the first.
    for (const std::string_view launch : {"first", "second"}) {
        SCOPED_TRACE(launch);
        Press("One");
        Press("Two");  // too early: the first still glides
        StepSeconds(.5f);
        EXPECT_EQ(Spot("One"), Vec2(0, 2));
        EXPECT_EQ(Spot("Two"), Vec2(1, 0));

        // Two would be next, so Three is a mistake, and One loses its slot as well.
        Press("Three");
        StepSeconds(1);
        EXPECT_EQ(Spot("One"), Vec2(3, 0));
        EXPECT_EQ(Spot("Three"), Vec2(2, 0));

        // One is pressed again after it has been placed: that neither counts as a mistake nor
        // moves the order on, so Three still completes the row.
        for (const std::string_view thing : {"One", "Two", "One", "Three"}) {
            Press(thing);
            StepSeconds(.5f);
        }
        EXPECT_TRUE(game->IsActive());
        StepSeconds(1);
        EXPECT_FALSE(game->IsActive());
        game->Init(MinigameSetup());
        EXPECT_EQ(Spot("One"), Vec2(3, 0));
    }
}

TEST_F(KeepersPuzzlesTest, WhatWasUnderWayAtACloseDoesNotGoOnLater) {
    Begin<MinigameSORTITEMS>(R"("elementButtons": ["One"], "slots": ["First"])", R"(
      {"name": "One", "position": [3, 0], "ClickCallback": {}, "MinigameElementButton": {}}, {"name": "First", "position": [0, 2]})");
    Press("One");
    // Cuts the glide short on its way to the slot. With a single thing to sort, a glide that went
    // on after the new start would both move it and win the game, hence the two checks after 2
    // seconds.
    StepSeconds(.1);
    game->OnCloseMiniGameByX();
    game->Init(MinigameSetup());
    StepSeconds(2);
    EXPECT_EQ(Spot("One"), Vec2(3, 0));
    EXPECT_TRUE(game->IsActive());
}

TEST_F(KeepersPuzzlesTest, WhatAListNamesInVainIsReportedAndLeftOut) {
    auto& sorting = Begin<MinigameSORTITEMS>(
        R"("elementButtons": ["One", "Nobody"], "slots": ["First", "Nowhere"])",
        R"({"name": "One", "position": [3, 0], "ClickCallback": {}, "MinigameElementButton": {}}, {"name": "First", "position": [0, 2]})");
    // One error for the missing button and one for the missing slot; the pair that is left can
    // still be solved.
    EXPECT_EQ(TakeErrors().size(), 2);
    Press("One");
    StepSeconds(2);
    EXPECT_FALSE(sorting.IsActive());

    Begin<MinigameGoTo>(R"("targets": [{"button": "Nobody", "operativeTarget": "Nowhere"}])", "");
    EXPECT_EQ(TakeErrors().size(), 2);
    // Its one target is unusable, so there is nothing to walk to and the game ends at once instead
    // of waiting forever.
    EXPECT_FALSE(game->IsActive());

    Begin<MinigameDRAGANDDROP>(
        R"("elementButtons": ["Nobody", "One"], "slots": ["Nowhere", "First"], "finishDelay": 0.5)",
        R"({"name": "One", "position": [3, 0], "ClickCallback": {}, "MinigameElementButton": {}}, {"name": "First", "position": [0, 2]})");
    EXPECT_EQ(TakeErrors().size(), 2);
    Send("One", ButtonDown, {3, 0});
    Send("One", ButtonHold, {0, 2});
    Send("One", ButtonUp, {0, 2});
    StepSeconds(1);
    EXPECT_FALSE(game->IsActive());
}

class DragTest : public KeepersPuzzlesTest {
protected:
    // Two pieces that belong at the top, and a third without a place.
    MinigameDRAGANDDROP& Lay(std::string_view fields) {
        return Begin<MinigameDRAGANDDROP>(
            Concat(
                R"("elementButtons": ["LeftPiece", "RightPiece", "Decoy"], "slots": ["LeftSlot", "RightSlot"], "finishDelay": 0.5, )",
                fields),
            R"({"name": "LeftSlot", "position": [-1, 2], "children": [{"name": "Highlight"}]}, {"name": "RightSlot", "position": [1, 2]},
               {"name": "LeftPiece", "position": [-1, -2], "ClickCallback": {}, "MinigameElementButton": {}},
               {"name": "RightPiece", "position": [1, -2], "ClickCallback": {}, "MinigameElementButton": {}},
               {"name": "Decoy", "position": [3, -2], "ClickCallback": {}, "MinigameElementButton": {}})");
    }
    // The piece is taken at its centre, so it lands exactly on the point given. No frame is
    // stepped: snapping in and going back both happen within the events.
    static void Drag(std::string_view piece, Vec2 to) {
        Send(piece, ButtonDown, Spot(piece));
        Send(piece, ButtonHold, to);
        Send(piece, ButtonUp, to);
    }
};

TEST_F(DragTest, APieceSnapsInWhereItBelongsAndAllSlotsWin) {
    auto& drag = Lay(R"("victoryCondition": "FillAllSlots")");
    int wrong = 0;
    drag.onFailedAttempt.Subscribe(&listener, [&](Object*) { ++wrong; });
    // The slot is at (-1, 2): a drop 0.11 away stays loose, one 0.09 away snaps in.
    Drag("LeftPiece", {-1, 2.11f});
    EXPECT_EQ(Spot("LeftPiece"), Vec2(-1, 2.11f)) << "just out of reach, it stays where it was dropped";
    Drag("LeftPiece", {1, 2});
    // The drop beside the slot is no failed attempt; the one on the other piece's slot is.
    EXPECT_EQ(wrong, 1);
    Drag("LeftPiece", {-1, 2.09f});
    EXPECT_EQ(Spot("LeftPiece"), Vec2(-1, 2));
    Drag("LeftPiece", {0, 0});
    EXPECT_EQ(Spot("LeftPiece"), Vec2(-1, 2)) << "a placed one stays";

    // The hold and the release reach Decoy, but it is the piece pressed first that must follow the
    // pointer and be placed. Decoy has no slot of its own and is not needed to win.
    Send("RightPiece", ButtonDown, Spot("RightPiece"));
    Send("Decoy", ButtonHold, {1, 2});  // a quick pointer has left its piece behind
    Send("Decoy", ButtonUp, {1, 2});
    EXPECT_EQ(Spot("RightPiece"), Vec2(1, 2));
    StepSeconds(.6f);
    EXPECT_FALSE(game->IsActive());
}

TEST_F(DragTest, DroppedElsewhereSomeGoBack) {
    const struct {
        const char* mode;
        bool withSlot, withoutSlot;
    } CASES[] = {{"None", false, false},
                 {"ElementsWithoutSlots", false, true},
                 {"ElementsWithSlots", true, false},
                 {"AllAlements", true, true}};
    // Both pieces are dropped at (0, 0), over 2 units from either slot. LeftPiece has a slot and
    // Decoy has none, so the two flags tell which group a mode sends home.
    for (const auto& [mode, withSlot, withoutSlot] : CASES) {
        SCOPED_TRACE(mode);
        Lay(Concat(R"("resetPositionMode": ")", mode, '"'));
        Drag("LeftPiece", {0, 0});
        Drag("Decoy", {0, 0});
        EXPECT_EQ(Spot("LeftPiece") == Vec2(-1, -2), withSlot);
        EXPECT_EQ(Spot("Decoy") == Vec2(3, -2), withoutSlot);
    }
}

TEST_F(DragTest, APieceThatIsAwayAtACloseIsBackAtTheNextStart) {
    auto& drag = Lay("");
    Object& piece = At("LeftPiece");
    // The piece is hidden and its return is still pending when the game closes. No frame passes
    // after Init, so the start itself has to show it.
    drag.HideActiveElement(&piece);
    drag.ShowActiveElementWithDelay(&piece);
    game->OnCloseMiniGameByX();
    game->Init(MinigameSetup());
    EXPECT_TRUE(piece.IsActiveSelf());
}

class GoToTest : public KeepersPuzzlesTest {
protected:
    void LookAt(std::string_view fields, std::string_view extra = "") {
        // Two marks at different distances: Near holds her for half a second after she arrives,
        // Far has no such delay.
        Begin<MinigameGoTo>(
            Concat(R"("targets": [{"button": "NearMark", "operativeTarget": "Near", "onReachDelay": 0.5}, )",
                   R"({"button": "FarMark", "operativeTarget": "Far"}], )", fields),
            Concat(R"({"name": "Near", "position": [-2, 0], "OperativeTarget": {}},
                                      {"name": "Far", "position": [3, 0], "OperativeTarget": {}},
                                      {"name": "NearMark", "ClickCallback": {}, "MinigameElementButton": {}},
                                      {"name": "FarMark", "ClickCallback": {}, "MinigameElementButton": {}})",
                   extra));
    }
};

TEST_F(GoToTest, SomebodyGoesToEachPlaceAndTheLastOneEndsIt) {
    LookAt(R"("movementSpeed": 6)");
    Press("NearMark");
    // A press during a walk is dropped, not queued: FarMark is still there after she arrives and
    // has to be pressed again.
    Press("FarMark");  // she is on her way
    Await("her arrival", [] { return !At("NearMark").IsActiveSelf(); });
    EXPECT_TRUE(At("FarMark").IsActiveSelf());
    // The mark disappears when she arrives, but she stays locked until the onReachDelay of 0.5 has
    // passed.
    EXPECT_TRUE(Mara().targetLock);
    Await("the end of her work", [] { return !Mara().targetLock; });
    Press("FarMark");
    Await("the end", [&] { return !game->IsActive(); });
    EXPECT_TRUE(M::LM()->IsMainGameplayCurrent());
}

TEST_F(GoToTest, APlaceMayHaveAMinigameOfItsOwn) {
    Begin<MinigameGoTo>(
        R"("movementSpeed": 6, "targets": [{"button": "NearMark", "operativeTarget": "Near", "minigamePopup": "Chest"}])",
        R"({"name": "Near", "position": [-2, 0], "OperativeTarget": {}}, {"name": "NearMark", "ClickCallback": {}, "MinigameElementButton": {}},
           {"name": "Chest", "Minigame": {"closeOnClick": true}})");
    Press("NearMark");
    const Ref<Minigame> chest = M::MGM()->Find("Chest");
    Await("the chest", [&] { return chest->IsActive(); });
    StepSeconds(1);
    // The popup is open on top of the walk: the outer game stays active and she stays locked for
    // as long as the chest is.
    EXPECT_TRUE(chest->IsActive() && game->IsActive() && Mara().targetLock);
    // Closes the chest, the inner game. That completes the only target, and with it the outer
    // game.
    M::MM()->EscapeContent();
    Await("the end", [&] { return !game->IsActive(); });
    EXPECT_FALSE(chest->IsActive());
    EXPECT_FALSE(Mara().targetLock);

    game->Init(MinigameSetup());
    Press("NearMark");
    Await("the chest", [&] { return chest->IsActive(); });
    // The outer game is skipped this time while the chest is open, so it has to close the chest
    // too and give control back to the level.
    game->OnMinigameSkip();
    EXPECT_FALSE(chest->IsActive()) << "it goes with the walk";
    EXPECT_TRUE(M::LM()->IsMainGameplayCurrent());
}

TEST_F(GoToTest, ALineWaitsForThatOfAnother) {
    Begin<MinigameGoTo>(
        R"("movementSpeed": 6, "targets": [{"button": "NearMark", "operativeTarget": "Near", "bubbleText": "ui_ok"}])",
        R"({"name": "Near", "position": [-2, 0], "OperativeTarget": {}}, {"name": "NearMark", "ClickCallback": {}, "MinigameElementButton": {}})");
    Press("NearMark");
    // The flag is shared by everybody who speaks; set by hand, it stands for a line already on the
    // screen when she arrives.
    M::LM()->storyBubble = true;  // somebody else speaks
    Await("her arrival", [] { return !At("NearMark").IsActiveSelf(); });
    StepSeconds(1);
    M::LM()->storyBubble = false;
    StepSeconds(.2);
    // The test cleared the flag itself, so finding it set again means that her own line has
    // opened.
    EXPECT_TRUE(M::LM()->storyBubble) << "now it is her turn";
    M::LM()->storyBubble = false;
    Await("the end", [&] { return !game->IsActive(); });
}

TEST_F(GoToTest, ASkipOnTheWayLeavesNobodyLocked) {
    // At a speed of 1 she has gone about .3 of the way to x 3 when the skip comes, so she is
    // surely still walking.
    LookAt(R"("movementSpeed": 1)");
    Press("FarMark");
    StepSeconds(.3f);
    game->OnMinigameSkip();
    EXPECT_FALSE(Mara().targetLock);
    // Time enough for a leftover of the old walk to show itself, before she is given ordinary work
    // to prove that she is free.
    StepSeconds(5);
    Work({"Tea"});
}

}  // namespace
