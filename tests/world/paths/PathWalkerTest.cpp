/*
 * Sends a figure along walkways and checks its route, facing, pace and the end of each walk. Send
 * starts a walk whose two callbacks write "there" or "failed" into `outcome`; Walk then runs
 * frames until one of them has been called or the time is up. It returns the seconds taken and
 * collects in `shown` the sequence of skeletons and animations. Lengths in the layout are chosen
 * so that the expected times follow from distance and pace.
 */
#include "world/paths/PathWalker.h"

#include "engine/app/Frame.h"
#include "world/actors/FigureTest.h"
#include "world/paths/Movement.h"
#include "world/paths/Node.h"

namespace {

class PathWalkerTest : public FigureTest {
protected:
    PathWalkerTest() {
        // The hook is 4 + 2 + 2 = 8 units from Start to End and has an extra node at 1.3, close to
        // the one before. The jog shifts by 0.3 between two stretches down, and the island has no
        // link to either.
        LoadScene(R"([{"children": [
            {"NodeGraph": {"walkways": {"hook": [[0, 0], [1, 0], [1.3, 0], [4, 0], [4, 2], [2, 2]], "island": [[9, 9], [10, 9]],
                                                     "jog": [[0, -1], [0, -2], [0.3, -2], [0.3, -4]]}}},
            {"name": "Start", "PathTarget": {}}, {"name": "End", "position": [2, 2], "PathTarget": {}},
            {"name": "Above", "position": [0, -1], "PathTarget": {}}, {"name": "Below", "position": [0.3, -4], "PathTarget": {}},
            {"name": "Corner", "position": [0, -2], "PathTarget": {}}, {"name": "Beside", "position": [0.3, -2], "PathTarget": {}},
            {"name": "Island", "position": [9, 9], "PathTarget": {}},
            {"name": "Parcel", "position": [0, 1]},
            {"name": "Tam", "from": "Figure", "PathWalker": {}}]}])");
        tam = &At<PathWalker>("Tam");
        tam->actor->Init("", "");
        tam->PlaceOn(At<PathTarget>("Start").node);
    }

    void Send(std::string_view target, bool storySpeed = false, std::string_view animation = {}) {
        // Walk stops as soon as `outcome` holds something, so a leftover from the last walk would
        // end the next before its first frame.
        outcome.clear();
        tam->WalkTo(
            &At<PathTarget>(target), [this] { outcome += "there"; }, [this] { outcome += "failed"; }, storySpeed,
            animation);
    }

    // Until the walk ends; answers its seconds. `shown` gets each change of the figure.
    double Walk(double longest = 20, int framesASecond = 60) {
        int frames = 0;
        // The limit in frames keeps a walk that never ends from hanging the test; the caller then
        // finds `outcome` empty.
        for (; outcome.empty() && frames < longest * framesASecond; ++frames) {
            Frame::Run(1. / framesASecond);
            tam->actor->OnUpdate();
            if (tam->isActive) tam->movement->OnUpdate();  // as a script's row does on top
            // Repeats are left out, so a turn shows as one entry no matter how many frames it
            // lasts.
            if (shown.empty() || shown.back() != Showing(*tam->actor)) shown.push_back(Showing(*tam->actor));
        }
        return static_cast<double>(frames) / framesASecond;
    }

    Ref<PathWalker> tam;
    std::string outcome;
    std::vector<std::string> shown;
};

TEST_F(PathWalkerTest, FacesTheWayItGoesAndKeepsPace) {
    Movement::Attach(*tam->movement, At("Parcel"));
    Send("End");
    Walk();
    EXPECT_EQ(outcome, "there");
    EXPECT_THAT(shown, testing::ElementsAre("Side: walk", "Back: walk", "Side mirrored: walk"));
    EXPECT_FLOAT_EQ(tam->actor->skeletonAnimation->Current()->speed, 2 / 1.6f);
    EXPECT_EQ(tam->object->Position(), Vec3(2, 2, 2));
    // The parcel began one unit above the figure and keeps that offset while it is carried.
    EXPECT_LT((At("Parcel").Position() - Vec3(2, 3, 2)).Length(), .001f);

    shown.clear();
    Send("Start", true, "(spd=4)");
    // The same 8 units backwards at 4 a second. The directions come in reverse, which is why the
    // figure now faces front on the middle stretch.
    EXPECT_NEAR(Walk(), 2, .02);
    EXPECT_THAT(shown, testing::ElementsAre("Side: run", "Front: run", "Side mirrored: run"));
}

TEST_F(PathWalkerTest, AWalkThatNamesItsSkeletonIsOneAnimationAllTheWay) {
    int starts = 0;
    Tracked listener;
    // Subscribed before Send so that the first start is counted as well. A skeleton fixed by
    // "skl=n" must survive both corners without the animation beginning anew.
    tam->actor->skeletonAnimation->started.Subscribe(&listener, [&](const SkeletonEntry&) { ++starts; });
    Send("End", true, "walk(skl=n)");
    Walk();
    EXPECT_THAT(shown, testing::ElementsAre("Back: walk"));
    EXPECT_EQ(starts, 1);
}

TEST_F(PathWalkerTest, FromBesideTheWalkwaysTheNearestNodeComesFirst) {
    // Without nodes the walker has to find its own way in. From (4, -1) the nearest node is (4,
    // 0): 1 + 2 + 2 = 5 units, or 2.5 seconds at a pace of 2.
    tam->SetNodes(nullptr, nullptr);
    tam->object->SetPosition({4, -1, -1});
    Send("End");
    EXPECT_NEAR(Walk(), 2.5, .02);
    EXPECT_EQ(outcome, "there");
    EXPECT_THAT(shown, testing::ElementsAre("Back: walk", "Side mirrored: walk"));
}

TEST_F(PathWalkerTest, DoesNotTurnForASidestep) {
    tam->PlaceOn(At<PathTarget>("Above").node);
    Send("Below");
    Walk();
    EXPECT_EQ(outcome, "there");
    // The 0.3 to the side is too short to turn for, so the figure faces front from start to end.
    EXPECT_THAT(shown, testing::ElementsAre("Front: walk"));
}

TEST_F(PathWalkerTest, ANewWalkIsSeenAlsoWhenTheLastOneWasCutShortOnItsWay) {
    tam->PlaceOn(At<PathTarget>("Above").node);
    Send("Below");
    // In 0.2 seconds the figure covers 0.4 of the 1 unit to the corner, so the next Send
    // interrupts it between two nodes.
    Walk(.2);
    Send("Corner");
    Walk();
    tam->actor->PlayAnimation("ambient");
    shown.clear();
    // Now the whole walk is as short as a sidestep. It still has to show the figure walking
    // sideways and not leave it standing in "ambient".
    Send("Beside");
    Walk();
    EXPECT_THAT(shown, testing::Contains("Side: walk"));
}

TEST_F(PathWalkerTest, TakesTheSameTimeAtEveryFrameRate) {
    for (const int rate : {10, 30, 60, 144}) {
        tam->PlaceOn(At<PathTarget>("Start").node);
        Send("End");
        // 8 units at 2 a second take 4 seconds. A slower frame rate may add up to one frame, 0.1
        // seconds at 10 a second, but no more.
        EXPECT_NEAR(Walk(20, rate), 4, 1.01 / rate) << rate;
    }
}

TEST_F(PathWalkerTest, AStepAlongTheAxesTurnsOnceAndNeverRunsAway) {
    // The goal lies to the west and south, although Dir::E points the other way. 1 + 3 units take
    // 2 seconds, first across and then down, with a single turn.
    tam->movement->GoTo(
        {-1, -3, -3}, Dir::E, [this] { outcome = "there"; }, false, false, true, "walk");
    EXPECT_NEAR(Walk(), 2, .02);
    EXPECT_THAT(shown, testing::ElementsAre("Side mirrored: walk", "Front: walk"));
    EXPECT_EQ(tam->object->Position(), Vec3(-1, -3, -3));
}

TEST_F(PathWalkerTest, GoesOnAfterAFreezeAndAfterAHalt) {
    Send("End");
    Walk(1);
    tam->Freeze();
    const Vec3 frozenAt = tam->object->Position();
    // The animation's own time is kept as well: a frozen figure must not go on striding on the
    // spot.
    const double stride = tam->actor->skeletonAnimation->Current()->time;
    Walk(1);
    EXPECT_EQ(tam->object->Position(), frozenAt);
    EXPECT_EQ(tam->actor->skeletonAnimation->Current()->time, stride);

    tam->Resume();
    // Halting straight after the Resume leaves the figure where it froze, and it moves again only
    // with a new Send.
    tam->Halt();
    Walk(1);
    EXPECT_EQ(tam->object->Position(), frozenAt);
    Send("End");
    // One second of the 8 units is done, so 6 remain, which take 3 seconds.
    EXPECT_NEAR(Walk(), 3, .04);
}

TEST_F(PathWalkerTest, FailsWithoutAWayAndWhenItsTargetVanishes) {
    Send("Island");
    Walk();
    EXPECT_EQ(outcome, "failed");

    Send("End");
    Walk(1);
    // The target goes while the walk is under way. The walk must report its failure rather than
    // run on, and the figure keeps a current node to start from again.
    At("End").Destroy();
    Walk();
    EXPECT_EQ(outcome, "failed");
    EXPECT_TRUE(tam->Current());

    outcome.clear();
    // Where no way leads, WalkOrAppearAt puts the figure at the target and still calls back, so
    // whoever waits for the arrival is not left hanging.
    tam->WalkOrAppearAt(&At<PathTarget>("Island"), [this] { outcome = "there"; });
    Walk();
    EXPECT_EQ(outcome, "there");
    EXPECT_EQ(tam->object->Position(), Vec3(9, 9, 9));
}

TEST_F(PathWalkerTest, CarriesOnWithoutALostParcelAndTakesAStepOfNoLengthInNoTime) {
    Movement::Attach(*tam->movement, At("Parcel"));
    At("Parcel").Destroy();
    Send("End");
    Walk();
    EXPECT_EQ(outcome, "there");

    const Vec3 here = tam->object->Position();
    tam->movement->GoTo(
        here, Dir::N, [this] { outcome += " again"; }, true, false, true, "walk");
    // A step to where the figure already stands has to finish in its first update, even when no
    // time has passed; dividing by its length or its duration would go wrong here.
    Frame::Run(0);
    tam->movement->OnUpdate();
    EXPECT_EQ(outcome, "there again");
    EXPECT_EQ(tam->object->Position(), here);
}

}  // namespace
