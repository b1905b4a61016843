/*
 * Checks the arithmetic that turns an aspect into a camera size, a centre and a growth of the HUD,
 * and that cuts a window to the allowed shapes. No scene or window is needed, as the table, aspect
 * and rules are all passed in.
 */
#include "presentation/camera/ViewFit.h"

#include <gtest/gtest.h>

#include "presentation/camera/CameraConfig.h"

namespace {

constexpr FitRules PLAIN_FIT{.referenceSize = {2048, 1152}, .hudWideningAspect = 1.61f};

TEST(ViewFitTest, InterpolatesBetweenTheShapesOfATable) {
    const CameraConfig config;
    const AspectTable play = config.GameplayTable(), scene = config.CutsceneTable(), menu = config.MenuTable();
    // The cases refer to the tables above and do not copy them, so those must stay alive through
    // the loop. For 1.25 the width of 4:3 is kept: 7.1 * (4 / 3) / 1.25 = 7.5733.
    const struct {
        const AspectTable& table;
        float aspect, size;
        Vec2 centre;
    } cases[] = {
        {play, 4 / 3.f, 7.1f, {0, .5f}},
        {play, 1.5f, 6.4355f, {0, .294f}},
        {play, 16 / 10.1f, 6.6f, {-.78f, 1.75f}},  // where the view jumps, the wider side holds
        {play, 1.6f, 6.5496f, {-.7797f, 1.705f}},
        {play, 16 / 9.f, 5.9839f, {-.7759f, 1.1996f}},
        {play, 20 / 9.f, 5.1f, {-.77f, .41f}},
        {play, 1.25f, 7.5733f, {0, -.015f}},  // as wide as at 4:3, and lower by half of what the HUD grows
        {scene, 16 / 9.f, 4.608f, {0, 0}},
        {scene, 1.5f, 5.0645f, {0, .9685f}},
        {menu, 16 / 9.f, 5.8914f, {0, .8828f}},
    };
    for (const auto& [table, aspect, size, centre] : cases) {
        const ViewFit fit = FitView(table, aspect, PLAIN_FIT);
        EXPECT_NEAR(fit.size, size, 1e-3) << aspect;
        EXPECT_NEAR((fit.position - centre).Length(), 0, 1e-3) << aspect;
    }
}

TEST(ViewFitTest, TheHudTakesUpWhatLiesBeyondTheTable) {
    AspectTable table = CameraConfig().GameplayTable();
    table.front().additionalHudWidth = 40.7f;
    table[1].additionalHudWidth = 20;
    // At 2048 wide the height is 1638.4 for 1.25 and 1536 for 4:3; the difference of 102.4 is
    // taken up to 103.
    EXPECT_EQ(FitView(table, 1.25f, PLAIN_FIT).hudGrowth, (Vec2{0, 103}));
    EXPECT_EQ(FitView(table, 1.6f, PLAIN_FIT).hudGrowth, Vec2{});
    EXPECT_EQ(FitView(table, 1.8f, PLAIN_FIT).hudGrowth, (Vec2{20, 0}));
    // The 40.7 of the first entry comes out as 40, without its fraction.
    EXPECT_EQ(FitView(table, 2.3f, PLAIN_FIT).hudGrowth, (Vec2{40, 0}));

    const ViewFit shifted = FitView(table, 2.3f, {.referenceSize = {2048, 1152}, .shiftsSideways = true});
    EXPECT_EQ(shifted.hudGrowth, (Vec2{282, 0}));
    // The view moves by half the growth at 100 pixels to a unit: 282 / 2 / 100 = 1.41.
    EXPECT_NEAR(shifted.position.x, -.77f - 1.41f, 1e-4);
}

TEST(ViewFitTest, AWindowIsCutDownToTheNearestShape) {
    // The allowed shapes run from 2:1 to 5:4. A wider window loses width, a taller one loses
    // height, and 1280 by 720 lies between them and stays whole.
    const AspectTable table{{2, 1}, {5, 4}};
    EXPECT_EQ(FitWindow(table, {1500, 500}), (Vec2{1000, 500}));
    EXPECT_EQ(FitWindow(table, {1000, 1000}), (Vec2{1000, 800}));
    EXPECT_EQ(FitWindow(table, {1280, 720}), (Vec2{1280, 720}));
}

}  // namespace
