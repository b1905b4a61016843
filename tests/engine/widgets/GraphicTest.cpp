/*
 * Draws one widget per case above a blue backdrop and compares two pixels, 20 to the left and 20
 * to the right of the middle of the view. Each case puts its JSON fragment into the same scene,
 * which is unloaded, loaded afresh, stepped once and shot, so that no case sees the widgets of the
 * one before. A pixel that stays blue means that the widget left that place free.
 */
#include "support/DrawingTest.h"

namespace {

class GraphicTest : public DrawingTest {
protected:
    GraphicTest() : DrawingTest(256, 144) {}
};

TEST_F(GraphicTest, WhatLiesLeftAndRightOfTheMiddle) {
    // Red on the left and green on the right, twice as wide as high.
    WriteContent("resources/Flag.svg", R"(<svg width="200" height="100">
        <rect width="100" height="100" fill="#f00"/><rect x="100" width="100" height="100" fill="#0f0"/></svg>)");
    // KeepAspect centres the picture in the box whatever the pivot: with pivot 0.1 the box spans
    // -80 to 720 and the flag, 400 high, 120 to 520, so the middle stays blue. Two nested groups
    // of 0.5 leave a quarter of the white, which is 0x40 in red and green.
    const struct {
        const char* widget;
        unsigned left, right;
    } cases[] = {
        {R"("Image": {"sprite": "Flag"})", 0xff0000, 0x00ff00},
        {R"("Image": {"sprite": "Flag", "type": "Filled", "fillOrigin": "Right", "fillAmount": 0.5})", 0x0000ff,
         0x00ff00},
        {R"("Image": {"type": "Filled", "fillAmount": 0.5})", 0xffffff, 0x0000ff},
        {R"("Image": {"sprite": "Flag", "fit": "KeepAspect"}, "pivot": [0.5, 0.1])", 0x0000ff, 0x0000ff},
        {R"("Image": {"sprite": "Flag", "fit": "Cover"}, "pivot": [1, 0.5])", 0x00ff00, 0x0000ff},
        {R"("Image": {"sprite": "Flag", "additive": true})", 0xff00ff, 0x00ffff},
        {R"("FadeGroup": {"alpha": 0.5}, "children": [{"anchor": "Fill", "Image": {}, "FadeGroup": {"alpha": 0.5}}])",
         0x4040ff, 0x4040ff},
        {R"("Mask": {"padding": [400, 0, 0, 0]}, "children": [{"anchor": "Fill", "Image": {}, "scale": -1}])", 0x0000ff,
         0xffffff},
        {R"("Image": {}, "Canvas": {"enabled": false})", 0x0000ff, 0x0000ff},
        {R"("Image": {}, "Canvas": {"ownOrder": true, "sortingOrder": -1})", 0x0000ff, 0x0000ff},
    };
    for (const auto& [widget, left, right] : cases) {
        Scenes::UnloadAll();
        LoadScene(
            Concat(R"([{"Camera": {}}, {"Canvas": {}, "Image": {"color": "#0000ff"}, "children": [{"size": 800, )",
                   widget, R"(}]}, {"position": [0, 0, -9], "scale": 9, "SpriteRenderer": {"sprite": "Flag"}}])"));
        Step();
        Shoot();
        EXPECT_THAT(PixelAt(108, 72), IsColor(left)) << widget;
        EXPECT_THAT(PixelAt(148, 72), IsColor(right)) << widget;
    }
}

}  // namespace
