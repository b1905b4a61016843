/*
 * Checks that a backdrop of 200 by 100 grows by one factor for both directions until it covers its
 * window, and does not shrink for a smaller one.
 */
#include "support/EngineTest.h"

using BackdropFitterTest = EngineTest;

TEST_F(BackdropFitterTest, GrowsEvenlyAndOnlyWhereItWouldLeaveAGap) {
    LoadScene(R"([{"name": "Window", "children": [{"name": "Backdrop", "size": [200, 100], "BackdropFitter": {}}]}])");
    // The larger of the two ratios counts, and at least 1: 400/200 beats 50/100 and gives 2,
    // 300/100 beats 100/200 and gives 3, while 150/200 and 80/100 both stay below 1.
    const std::pair<Vec2, float> windowsAndScales[] = {{{400, 50}, 2}, {{100, 300}, 3}, {{150, 80}, 1}};
    for (const auto& [window, scale] : windowsAndScales) {
        At("Window").SetSize(window);
        Step();
        EXPECT_EQ(At("Backdrop").Scale(), Vec2(scale, scale));
    }
}
