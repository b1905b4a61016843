/*
 * Checks where canvases and their widgets lie on the screen, which widget the pointer hits, what
 * counts as visible and how texts are measured. Scenes are built from short JSON pieces, and
 * points are in screen pixels with y growing upwards. The widget tests share a screen of 2048 by
 * 1152, so its middle is (1024, 576). Several checks follow a change without a step between,
 * because sizes must be right in the same call.
 */
#include "engine/widgets/Text.h"
#include "engine/widgets/VisibleObjects.h"
#include "engine/widgets/pointer/Pointer.h"
#include "support/WidgetTest.h"

using testing::ElementsAre;

namespace {

class CanvasTest : public WidgetTest {
protected:
    static std::string NameAt(Vec2 point) { return Pointer::WidgetAt(point) ? Pointer::WidgetAt(point)->name : ""; }
};

TEST_F(CanvasTest, KeepsTheReferenceSizeVisibleFromItsCreationOn) {
    // The reference size is 2048 by 1152, and a screen of another shape only adds to it. At 1024
    // by 768 the width stays and the height grows to 2048 * 768 / 1024 = 1536. At 2304 by 864 the
    // height stays and the width grows to 3072, with a scale factor of .75.
    const struct {
        int width, height;
        Vec2 size;
    } cases[] = {{1280, 720, {2048, 1152}}, {1024, 768, {2048, 1536}}, {2304, 864, {3072, 1152}}};
    for (const auto& [width, height, size] : cases) {
        Scenes::UnloadAll();
        Screen::SetSize(width, height);
        LoadScene(R"([{"name": "Canvas", "Canvas": {}}, {"name": "Camera", "position": [3, 1], "Camera": {}}])");
        EXPECT_THAT(At("Canvas").Size(), IsNear(size));
        EXPECT_THAT(At("Canvas").WorldBounds().max, IsNear(At<Camera>("Camera").View().max));
        EXPECT_NEAR(At<Canvas>("Canvas").ScaleFactor(), width / size.x, 1e-4);
    }
}

TEST_F(CanvasTest, FollowsItsCameraAlsoWhileDisabled) {
    Show(R"({"name": "Corner", "anchor": "TopRight", "size": 100})");
    At<Canvas>("Canvas").SetEnabled(false);
    At("Camera").SetPosition({10, -4, 0});
    At<Camera>("Camera").halfHeight = 2;
    Step();
    EXPECT_THAT(At("Corner").Position().XY(), IsNear(At<Camera>("Camera").View().max));
    // The point is 20 left of and 10 below the screen's top right corner, where the widget sits.
    EXPECT_THAT(Canvas::ScreenToLocal(At("Corner"), {2028, 1142}), IsNear(Vec2{-20, -10}));
}

TEST_F(CanvasTest, TheTopmostWidgetThatTakesPointersIsHit) {
    // A transparent or mirrored image still takes the pointer, but one scaled to nothing does not.
    // A sorting order counts only together with ownOrder. The mask's padding of 60 on one side of
    // a box of 100 reaches past the middle at 50, so the tested point lies outside the mask. A
    // disabled canvas also silences canvases nested in it.
    const struct {
        const char* above;
        const char* hit;
    } cases[] = {
        {R"("Image": {})", "Above"},
        {R"("Image": {"alpha": 0}, "scale": [-1, 1])", "Above"},
        {R"("Image": {}, "scale": 0)", "Below"},
        {R"("Image": {"takesPointers": false})", "Below"},
        {R"("Image": {"enabled": false})", "Below"},
        {R"("Text": {"text": "Tea"})", "Below"},
        {R"("Button": {})", "Above"},
        {R"("Image": {}, "Canvas": {"enabled": false})", "Below"},
        {R"("Image": {}, "Canvas": {"sortingOrder": -1})", "Above"},
        {R"("Image": {}, "Canvas": {"sortingOrder": -1, "ownOrder": true})", "Below"},
        {R"("Image": {}, "FadeGroup": {"takesPointers": false})", "Below"},
        {R"("Mask": {"padding": [60, 0, 0, 0]}, "children": [{"anchor": "Fill", "Image": {}}])", "Below"},
        {R"("Canvas": {"enabled": false}, "children": [{"size": 9, "Image": {}, "Canvas": {"ownOrder": true}}])",
         "Below"},
    };
    for (const auto& [above, hit] : cases) {
        Scenes::UnloadAll();
        Show(Concat(R"({"name": "Below", "size": 100, "Image": {}}, {"name": "Above", "size": 100, )", above, "}"));
        EXPECT_EQ(NameAt({1024, 576}), hit) << above;
    }
}

TEST_F(CanvasTest, AWorldCanvasLiesBehindTheScreensAndMovesWithTheWorld) {
    Show(
        R"({"name": "Bar", "anchor": "TopEdge", "size": [0, 100], "Image": {}})",
        R"({"name": "Marker", "position": [2, 0, -3], "size": 100, "scale": 0.01, "Canvas": {"space": "World"}, "Image": {}})");
    // 100 pixels are one world unit, so x 2 lies 200 pixels right of the middle, and 100 units of
    // size at scale 0.01 cover 100 pixels.
    EXPECT_EQ(NameAt({1224, 576}), "Marker");
    At("Camera").SetPosition({0, -5, 0});
    Step();
    // The camera went down 5 units, so the marker rose to y 1076 and spans 1026 to 1126. The bar
    // takes the top 100 pixels, from 1052, so only the next point lies on both.
    EXPECT_EQ(NameAt({1224, 1040}), "Marker");
    EXPECT_EQ(NameAt({1224, 1076}), "Bar");
}

TEST_F(CanvasTest, ThePointerReachesThroughACamerasPicture) {
    Show(
        R"({"name": "Panel", "position": [500, 0], "size": [400, 300], "scale": 2, "TextureImage": {"camera": "Inner"}})",
        R"({"name": "Inner", "position": [90, 0], "Camera": {}},
            {"Canvas": {"camera": "Inner", "referenceSize": [400, 300]},
             "children": [{"name": "Knob", "anchor": "TopRight", "size": 50, "Image": {}}]})");
    // The panel is doubled, so its top right corner is at (1524 + 400, 576 + 300). The knob's
    // middle is 25 units inside that corner, which is 50 pixels here.
    EXPECT_THAT(Middle("Knob"), IsNear(Vec2{1874, 826}));
    EXPECT_EQ(NameAt({1874, 826}), "Knob");
    EXPECT_EQ(NameAt({1524, 576}), "Panel");
    // This is the knob's place within the inner picture. Taken as a point on the screen it must
    // hit nothing.
    EXPECT_EQ(NameAt({375, 275}), "");
}

TEST_F(CanvasTest, VisibleObjectsAreThoseThatAPlayerSees) {
    Show(R"({"name": "Popup", "children": [
                {"name": "Window", "size": 200, "Mask": {}, "children": [
                    {"name": "Half", "position": [100, 0], "size": 100, "Text": {"text": "<color=red>Tea</color>"}},
                    {"name": "Cut", "position": [300, 0], "size": 100, "Image": {}}]}]},
            {"name": "Faded", "size": 100, "Image": {}, "FadeGroup": {"alpha": 0}},
            {"name": "Closed", "size": 100, "Image": {}, "Canvas": {"enabled": false}},
            {"name": "Away", "position": [3000, 0], "size": 100, "Image": {}})");
    const auto visible = VisibleObjects();
    std::vector<std::string> names;
    for (const VisibleObject& entry : visible) names.push_back(entry.object->name);
    ASSERT_THAT(names, ElementsAre("Canvas", "Popup", "Window", "Half"));
    EXPECT_EQ(visible[3].text, "Tea");
    // The mask ends at 100 and the widget spans 50 to 150, so half of its width is left. The popup
    // draws nothing itself and reports only what its children show.
    EXPECT_THAT(visible[3].onScreen.Size(), IsNear(Vec2{50, 100}));
    EXPECT_THAT(visible[1].onScreen.Size(), IsNear(Vec2{50, 100}));
}

TEST_F(CanvasTest, ATextIsMeasuredInTheCallThatSetIt) {
    Show(R"({"name": "Caption", "size": [200, 50], "Text": {}})");
    auto& text = At<Text>("Caption");
    text.SetText("tea");
    const float shortWidth = text.PreferredWidth(), oneLine = text.PreferredHeight();
    text.SetText("A large pot of tea for two");
    EXPECT_GT(text.PreferredWidth(), 4 * shortWidth);
    // The longer text wraps within the box of 200, so its height grows without a step in between.
    EXPECT_GE(text.PreferredHeight(), 2 * oneLine);
}

TEST_F(CanvasTest, ATextShrinksToItsBoxButNotBelowItsLeastSize) {
    Show(
        R"({"name": "Caption", "size": [300, 60], "Text": {"text": "Open the harbour café", "size": 48, "shrinkTo": 20}})");
    auto& text = At<Text>("Caption");
    EXPECT_LE(text.ShownLayout().Size().x, 300);
    EXPECT_LE(text.ShownLayout().Size().y, 60);
    At("Caption").SetWidth(40);
    // At a width of 40 the text stops at its least size instead of shrinking on, and more room
    // brings back the full 48.
    EXPECT_EQ(text.ShownLayout().Format().size, 20);
    At("Caption").SetWidth(900);
    EXPECT_EQ(text.ShownLayout().Format().size, 48);
}

}  // namespace
