/*
 * Checks how cameras turn the world into pixels and which sprites they show, in which order. The
 * first tests load a scene from JSON and question its cameras and sprites directly. Those built on
 * CameraViewTest shoot a frame and read its pixels, often just the middle one, and some then
 * change an object fetched by name and shoot again. Pixels count from the lower left corner, with
 * y upwards.
 */
#include "engine/graphics/Camera.h"

#include "Sketch.h"
#include "engine/graphics/SpriteRenderer.h"

namespace {

using CameraTest = EngineTest;

TEST_F(CameraTest, ConvertsBetweenTheWorldAndThePixelsOfItsScreenOrTarget) {
    WriteContent("resources/Frame.texture.json", R"({"size": [1024, 768]})");
    LoadScene(R"([{"name": "Inset", "Camera": {"halfHeight": 3, "target": "Frame"}},
                  {"name": "Eye", "position": [10, 1, -10], "Camera": {"halfHeight": 4.5}}])");
    Camera &eye = At<Camera>("Eye"), &inset = At<Camera>("Inset");
    // Inset stands first in the scene but draws into a target, so Eye is the main camera until the
    // tag below outranks that.
    EXPECT_EQ(Camera::Main(), &eye);
    EXPECT_EQ(eye.View(), (Rect{{2, -3.5f}, {18, 5.5f}}));
    // The view is 9 units high on 720 pixels, which makes 80 a unit: (3 - 2) * 80 = 80 and (5.5 +
    // 3.5) * 80 = 720.
    EXPECT_EQ(eye.WorldToScreen({3, 5.5f}), (Vec2{80, 720}));
    EXPECT_LT((eye.ScreenToWorld({80, 720}) - Vec2{3, 5.5f}).Length(), 1e-5);
    // Measured in pixels of the target, not of the screen: 768 / 6 = 128 a unit, so x is 512 + 4 *
    // 128 = 1024.
    EXPECT_EQ(inset.WorldToScreen({4, 0}), (Vec2{1024, 384}));

    inset.object->tag = Camera::MAIN_TAG;
    EXPECT_EQ(Camera::Main(), &inset);
}

TEST_F(CameraTest, ASpriteIsVisibleWhileItsBoundsReachIntoTheViewOfItsLayer) {
    WriteContent("resources/Post.svg", SvgOf("width='200' height='100' data-pivot='0 100'", ""));
    LoadScene(R"([{"name": "Eye", "Camera": {"halfHeight": 4.5, "layers": ["Default"]}},
                  {"name": "Post", "position": [9, 0], "SpriteRenderer": {"sprite": "Post"}}])");
    auto& post = At<SpriteRenderer>("Post");
    // The view ends at x = 8, while the post has its pivot on its left edge and covers 9 to 11.
    // Flipping mirrors it about the pivot to 7 to 9, which reaches in.
    EXPECT_FALSE(post.IsVisible());
    post.flipX = true;
    EXPECT_EQ(post.Bounds(), (Rect{{7, 0}, {9, 1}}));
    EXPECT_TRUE(post.IsVisible());
    post.object->layer = Layer::Minigame;
    EXPECT_FALSE(post.IsVisible());
}

class CameraViewTest : public SketchTest {
protected:
    CameraViewTest() {
        WriteContent("resources/Tile.svg",
                     SvgOf("width='200' height='200'", "<path d='M0 0H200V200H0Z' fill='#fff'/>"));
    }

    Pixel Middle() {
        Shoot();
        return PixelAt(128, 72);
    }
};

TEST_F(CameraViewTest, OrderGoesBeforeDepthAndDepthBeforeAge) {
    LoadScene(R"([{"name": "Eye", "Camera": {"background": "#102030"}},
        {"name": "Ordered", "position": [0, 0, 9], "SpriteRenderer": {"sprite": "Tile", "color": "#ff0000", "sortingOrder": 1}},
        {"name": "Near", "position": [0, 0, 4.999], "SpriteRenderer": {"sprite": "Tile", "color": "#00ff00"}},
        {"name": "Old", "position": [0, 0, 5], "SpriteRenderer": {"sprite": "Tile", "color": "#ffff00"}},
        {"name": "Young", "position": [0, 0, 5], "scale": [-1, 1], "SpriteRenderer": {"sprite": "Tile", "color": "#0000ff"}}])");
    // Ordered has the greatest z and still wins by its sortingOrder, Near wins by 0.001 of depth,
    // and Young ties with Old, so the later one lies on top. Disabling each in turn bares the
    // next.
    const std::pair<const char*, unsigned> fromTheTop[] = {
        {"Ordered", 0xff0000}, {"Near", 0x00ff00}, {"Young", 0x0000ff}, {"Old", 0xffff00}};
    for (const auto& [name, color] : fromTheTop) {
        EXPECT_THAT(Middle(), IsColor(color)) << name;
        At<SpriteRenderer>(name).SetEnabled(false);
    }
    EXPECT_THAT(Middle(), IsColor(0x102030));
}

TEST_F(CameraViewTest, ALaterCameraDrawsItsLayersOverTheEarlierOrClearsThem) {
    LoadScene(R"([{"name": "Upper", "Camera": {"order": 1, "layers": ["UI"], "clears": false}},
                  {"name": "Lower", "Camera": {"layers": ["Default"], "background": "#0000ff"}},
                  {"name": "Veil", "layer": "UI", "SpriteRenderer": {"sprite": "Tile", "color": "#ff0000", "alpha": 0.5}}])");
    // Half red over the blue that Lower has drawn. Once Upper clears, only half red on black
    // remains.
    EXPECT_THAT(Middle(), IsColor(0x800080));
    At<Camera>("Upper").clears = true;
    EXPECT_THAT(Middle(), IsColor(0x800000));
}

TEST_F(CameraViewTest, ATargetShowsThisFramesViewUprightAndKeepsItsAlpha) {
    WriteContent("resources/Frame.texture.json", R"({"size": [800, 800]})");
    LoadScene(R"([{"name": "Eye", "Camera": {"layers": ["Default"], "background": "#ffffff"}},
        {"name": "Panel", "SpriteRenderer": {"sprite": "Frame"}},
        {"name": "Inset", "Camera": {"order": 5, "halfHeight": 2, "clears": false, "target": "Frame"}},
        {"name": "Toy", "layer": "Minigame", "position": [0, 1], "SpriteRenderer": {"sprite": "Tile", "color": "#ff000080"}}])");
    for (int frame = 0; frame < 2; ++frame) {
        Shoot();
        // Toy fills the upper half of what Inset sees, and half red on white gives 0xff8080. If
        // the target kept the first frame, the second would add to it and give 0xff4040.
        EXPECT_THAT(PixelAt(128, 100), IsColor(0xff8080));
        EXPECT_THAT(PixelAt(128, 44), IsColor(0xffffff));
    }
}

TEST_F(CameraViewTest, ADrawableThatThrowsSpoilsNoOther) {
    Sketch::Of([](Painter&) { throw std::runtime_error("out of ink"); });
    Sketch::Of([](Painter& painter) { painter.DrawLine({0, 72}, {256, 72}, 4, {}); });
    EXPECT_THAT(Middle(), IsColor(0xffffff));
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("out of ink")));
}

}  // namespace
