/*
 * Checks how LayOutBubbles shifts a list of places, changing their rects directly, until they
 * neither overlap nor leave the area. One test compares small layouts with positions worked out by
 * hand, the other throws random crowds at it and checks only those two rules.
 */
#include "presentation/bubbles/BubbleLayout.h"

#include <gmock/gmock.h>

#include "engine/base/Random.h"

namespace {

constexpr Rect BUBBLE_AREA{{-1000, -500}, {1000, 500}};

// The anchor is the middle of the bottom edge: {0, 0} with the default size spans {-50, 0} to {50,
// 100}.
BubblePlace Above(Vec2 anchor, Vec2 size = {100, 100}) {
    return {{anchor - Vec2{size.x / 2, 0}, anchor + Vec2{size.x / 2, size.y}}, anchor.x};
}

// Two bubbles 100 wide and 60 apart overlap by 40, so each moves by 20, to -20 and 80. At the
// side, -990 is pushed in to -950, where its left edge meets -1000, and the neighbour makes all
// the remaining room by going to -850.
TEST(BubbleLayoutTest, BubblesGiveWayToEachOtherAndToTheEdges) {
    const struct {
        const char* what;
        std::vector<Vec2> anchors, expected;
    } CASES[] = {
        {"touching is no overlap", {{0, 0}, {100, 0}}, {{0, 0}, {100, 0}}},
        {"each gives half", {{0, 0}, {60, 0}}, {{-20, 0}, {80, 0}}},
        {"whichever is older", {{60, 0}, {0, 30}}, {{80, 0}, {-20, 30}}},
        {"one at the side stays", {{-990, 0}, {-880, 0}}, {{-950, 0}, {-850, 0}}},
        {"top and bottom", {{0, 480}, {300, -600}}, {{0, 400}, {300, -500}}},
    };
    for (const auto& [what, anchors, expected] : CASES) {
        std::vector<BubblePlace> places;
        for (const Vec2 anchor : anchors) places.push_back(Above(anchor));
        LayOutBubbles(places, BUBBLE_AREA);
        for (size_t i = 0; i < places.size(); ++i) EXPECT_TRUE(places[i].rect == Above(expected[i]).rect) << what;
    }
}

TEST(BubbleLayoutTest, InAnyCrowdNoneIsCoveredOrOutside) {
    // A fixed seed gives the same crowds on each run, so a failing crowd number can be found
    // again.
    Random::Seed(1);
    for (int crowd = 0; crowd < 300; ++crowd) {
        const Vec2 middle{Random::Range(-1100, 1100), Random::Range(-600, 600)};
        std::vector<BubblePlace> places;
        for (int count = Random::Int(2, 11); count > 0; --count)
            places.push_back(Above(middle + Vec2{Random::Range(-200, 200), Random::Range(-150, 150)},
                                   {Random::Range(100, 200), Random::Range(120, 230)}));
        LayOutBubbles(places, BUBBLE_AREA);

        // Shrinking one rect by .1 on each side forgives rounding where bubbles touch each other
        // or the edge.
        const Margins rounding{.1f, .1f, .1f, .1f};
        for (size_t i = 0; i < places.size(); ++i) {
            const Rect rect = rounding.Inside(places[i].rect);
            ASSERT_TRUE(rect.Intersection(BUBBLE_AREA) == rect) << "crowd " << crowd;
            for (size_t j = 0; j < i; ++j) ASSERT_FALSE(rect.Overlaps(places[j].rect)) << "crowd " << crowd;
        }
    }
}

}  // namespace
