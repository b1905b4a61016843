/*
 * Checks helpers for geometry, scrolling, searching and rewards, and then the object pool, against
 * numbers worked out by hand. Most layout tests load a tiny scene from text and read positions
 * back from it. Only the reward test starts the whole game, because its routine runs on the main
 * manager, while the pool tests make do with the bare engine.
 */
#include "core/Extensions.h"

#include <map>

#include "core/ObjectPool.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/widgets/controls/ScrollView.h"
#include "engine/widgets/controls/Toggle.h"
#include "support/GameTest.h"

using testing::ElementsAre;

namespace {

class ExtensionsTest : public GameTest {
protected:
    // A list 100 high, with a row of 20 whose middle is 150 below the content's top.
    ScrollView& ListWithContentOf(int height) {
        LoadScene(
            Concat(R"([{"Canvas": {}, "children": [{"name": "List", "size": [100, 100], "ScrollView": {}, "children": [
            {"anchor": "TopEdge", "size": [0, )",
                   height, R"(], "children": [
              {"name": "Row", "anchor": [0.5, 1], "position": [0, -150], "size": [100, 20]}]}]}]}])"));
        return At<ScrollView>("List");
    }
};

TEST_F(ExtensionsTest, GivesCornersFromTheTopRightAndTurnsCounterClockwise) {
    // The rectangle is given by its middle and size, so it spans 0 to 2 across and -1 to 3
    // upwards. The corners come as top right, top left, bottom right, bottom left.
    EXPECT_THAT(Extensions::GetCorners(Rect::Around({1, 1}, {2, 4})),
                ElementsAre(Vec2{2, 3}, Vec2{0, 3}, Vec2{2, -1}, Vec2{0, -1}));
    EXPECT_LT((Extensions::Rotate({2, 1}, 90) - Vec2{-1, 2}).Length(), 1e-5);
}

TEST_F(ExtensionsTest, MeasuresFromTheWholePixelBelowTheMiddleOfAnOddScreen) {
    Screen::SetSize(1081, 720);
    LoadScene(R"([{"Camera": {}}])");
    // Half of 1081 is 540.5, but the helper measures from pixel 540, so the world's origin lies .5
    // to the right. The even height of 720 leaves no such rest.
    const Vec2 middle = Extensions::WorldToCanvasCoords(nullptr, {});
    EXPECT_NEAR(middle.x, .5, 1e-3);
    EXPECT_NEAR(middle.y, 0, 1e-3);
    Screen::Close();
}

TEST_F(ExtensionsTest, LaysAStretchingRectangleOverAnotherAndMovesOneSideAtATime) {
    LoadScene(R"([{"size": [400, 400], "children": [{"name": "Frame", "anchor": "Fill"}]},
                  {"name": "Target", "position": [30, 50], "size": [20, 10], "pivot": [0, 1], "scale": 2}])");
    Object& frame = At("Frame");
    Extensions::SetLeft(frame, 1);
    Extensions::SetRight(frame, 2);
    Extensions::SetTop(frame, 3);
    Extensions::SetBottom(frame, 4);
    // The parent reaches from -200 to 200 both ways. Each inset moves its own side inwards: left
    // to -199, right to 198, top to 197 and bottom to -196.
    EXPECT_EQ(frame.WorldBounds(), (Rect{{-199, -196}, {198, 197}}));

    Extensions::MatchOther(frame, At("Target"));
    // The target's pivot is its top left corner at 30, 50, and its scale doubles 20 by 10 to 40 by
    // 20, so it covers 30 to 70 across and 30 to 50 upwards. The frame must match this although it
    // stretches with its parent.
    EXPECT_EQ(frame.WorldBounds(), (Rect{{30, 30}, {70, 50}}));
}

TEST_F(ExtensionsTest, FindsThePositionThatCentersARow) {
    ScrollView& list = ListWithContentOf(500);
    list.SetNormalizedY(Extensions::ScrollToVerticalCeneter(list, At("Row")));
    // A content of 500 in a view of 100 can move by 400. The row's middle lies 150 below the top,
    // so the view has to start 100 down, a quarter of the way, and 1 stands for the top: 1 - .25 =
    // .75.
    EXPECT_NEAR(list.NormalizedPosition().y, .75, 1e-4);
    EXPECT_NEAR(Extensions::TransformBoundsTo(&At("Row"), *list.object).Center().y, 0, 1e-2);
}

TEST_F(ExtensionsTest, AContentThatJustFitsHasNoWayToGo) {
    const ScrollView& list = ListWithContentOf(100);
    // Content and view are both 100 high, which leaves a scroll range of 0. The distance must come
    // out as 0 and not as the result of a division by that range.
    EXPECT_EQ(Extensions::NormalizeScrollDistance(list, 1, 0), 0);
    EXPECT_EQ(Extensions::NormalizeScrollDistance(list, 1, 30), 0);
}

TEST_F(ExtensionsTest, TakesTheFirstOfTheNearestWhateverTheirDepth) {
    LoadScene(R"([{"name": "From", "Toggle": {}}, {"name": "Far", "position": [3, 0], "Toggle": {}},
                  {"name": "Deep", "position": [0, 2, 90], "Toggle": {}}, {"name": "Near", "position": [2, 0], "Toggle": {}}])");
    const std::vector<Ref<Toggle>> candidates{nullptr, &At<Toggle>("Far"), &At<Toggle>("Deep"), &At<Toggle>("Near")};
    // Deep and Near are both 2 away once the depth of 90 is ignored, and the earlier one wins the
    // tie. The null at the head of the list is skipped.
    EXPECT_EQ(Extensions::GetClosest(At<Toggle>("From"), candidates)->object->name, "Deep");
    EXPECT_EQ(Extensions::GetClosest(At<Toggle>("From"), std::vector<Toggle*>()), nullptr);
}

TEST_F(ExtensionsTest, MapsWithSwappedValuesDiffer) {
    using Map = std::map<int, int>;
    EXPECT_TRUE(Extensions::Compare(Map(), Map()));
    // Both maps have the same keys and the same set of values, so only a comparison pair by pair
    // can tell them apart.
    EXPECT_FALSE(Extensions::Compare(Map{{1, 2}, {2, 1}}, Map{{1, 1}, {2, 2}}));
}

TEST_F(ExtensionsTest, SendsRewardsOneAfterTheOtherAndCountsEachAsItLands) {
    StartGame();
    int landed = 0;
    const RoutineHandle sending = M::MM()->StartRoutine(Extensions::PlayRewardAnimation(
        Object::Create("Coin"), 3, .2f, {}, {1, 1, 0}, [&] { ++landed; }, {}, false, {}));
    // Coins leave .2 seconds apart, so after .3 two are on their way. The third leaves at .4, and
    // at .5 the routine is still in the pause that follows it.
    StepSeconds(.3);
    EXPECT_EQ(At("FlyingCanvasOnTop").Children().size(), 2u);
    StepSeconds(.2);
    EXPECT_TRUE(sending.IsRunning()) << "it waits after the last one too";
    StepSeconds(2);
    EXPECT_EQ(landed, 3);
    EXPECT_THAT(At("FlyingCanvasOnTop").Children(), testing::IsEmpty());
}

struct CountingPool : ObjectPool<Toggle> {
    void ClearObject(Toggle&) override { ++cleared; }

    int cleared = 0;
};

class ObjectPoolTest : public EngineTest {
protected:
    ObjectPoolTest() { LoadScene(R"([{"name": "Label", "active": false, "Toggle": {}}, {"name": "Labels"}])"); }

    CountingPool pool;
};

TEST_F(ObjectPoolTest, MakesNoMoreThanItsLimit) {
    const struct {
        int limit, initial, madeAtOnce, handedOutOfNine;
    } cases[] = {{0, 5, 0, 0}, {2, 5, 2, 2}, {4, 1, 1, 4}, {-1, 5, 5, 9}};
    // A limit of 0 makes nothing, 2 cuts the initial five down to two, and 4 starts with one and
    // grows on demand. With -1 there is no limit, so all nine requests are met. Beyond a limit the
    // pool hands out null.
    for (const auto& [limit, initial, madeAtOnce, handedOutOfNine] : cases) {
        SCOPED_TRACE(limit);
        // Labels of the case before would otherwise be counted among the new ones.
        At("Labels").DestroyChildren();
        pool.Init(&At("Label"), limit, initial, &At("Labels"));
        EXPECT_EQ(std::ssize(At("Labels").Children()), madeAtOnce);
        int handedOut = 0;
        for (int i = 0; i < 9; ++i) handedOut += pool.GetFromPool() != nullptr;
        EXPECT_EQ(handedOut, handedOutOfNine);
    }
}

TEST_F(ObjectPoolTest, HandsOutTheOneThatWaitedLongestAndStillLives) {
    pool.Init(&At("Label"), CountingPool::NO_LIMIT, 0, &At("Labels"));
    Toggle *first = pool.GetFromPool(), *second = pool.GetFromPool(), *third = pool.GetFromPool();
    // Starts the count afresh, so that it covers just the three returns below.
    pool.cleared = 0;
    for (Toggle* label : {second, third, first}) pool.ReturnToPool(label);
    EXPECT_EQ(pool.cleared, 3);
    EXPECT_FALSE(third->object->IsActiveSelf());

    // The second label was returned first and would be next in line. Since it is destroyed while
    // it waits, the pool must pass over it and hand out the third.
    second->object->Destroy();
    EXPECT_EQ(pool.GetFromPool(), third);
    EXPECT_TRUE(third->object->IsActiveSelf());
}

}  // namespace
