/*
 * Checks how the screen opens, changes size, survives a reset and decides when to draw. Tests that
 * need another driver or renderer set its environment variable first and then call Screen::Open
 * again, since the choice is made on opening. DrawSpriteAndText leaves a sketch behind for the
 * rest of the test, so ExpectSpriteAndText can shoot the same picture before and after a change.
 */
#include <SDL.h>

#include "Sketch.h"
#include "engine/graphics/Drawing.h"
#include "engine/graphics/Sprite.h"
#include "engine/text/Label.h"
#include "support/Variable.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class ScreenTest : public SketchTest {
protected:
    // A red square on the left and a white block of text on the right.
    void DrawSpriteAndText() {
        Sketch::Of([this](Painter& painter) {
            // Half of the sprite's own half opacity makes a quarter, which is 0x40 of red on
            // black.
            painter.Draw(*red, {{0, 0}, {100, 100}}, {.color = Color::WHITE.WithAlpha(.5f)});
            label.Draw(painter, letter, Rect::Around({180, 72}, {}), {});
        });
    }
    void ExpectSpriteAndText() {
        Shoot();
        EXPECT_THAT(PixelAt(50, 50), IsColor(0x400000));
        EXPECT_THAT(PixelAt(180, 72), IsColor(0xffffff));
    }

    const Asset<Sprite> red = Sprite::Blank("red", {800, 800}, Color::Hex(0xff0000, .5f));
    const TextLayout letter{"I", {.size = 100, .alignment = TextAlignment::Center}};
    Label label;
};

TEST_F(ScreenTest, SaysSoWhenThereIsNoDisplay) {
    // SDL_VIDEODRIVER has to go as well, since it could name a driver that needs no display, as in
    // the tests further down.
    const Variable x("DISPLAY", nullptr), wayland("WAYLAND_DISPLAY", "nowhere"), driver("SDL_VIDEODRIVER", nullptr);
    EXPECT_FALSE(Screen::Open({}));
    EXPECT_FALSE(Screen::IsOpen());
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("no display")));
    // A shot without a screen is empty instead of failing.
    EXPECT_TRUE(Drawing::Shot().pixels.empty());
}

TEST_F(ScreenTest, DrawsInEveryFrameUnlessSkipped) {
    int draws = 0;
    Sketch::Of([&](Painter&) { ++draws; });
    Step(3);
    // Tests skip drawing unless they ask for it, so frames pass without a single draw.
    EXPECT_EQ(draws, 0);
    Drawing::SetSkipped(false);
    Step(3);
    EXPECT_EQ(draws, 3);
}

TEST_F(ScreenTest, PicturesComeBackAfterTheGraphicsCardWasReset) {
    DrawSpriteAndText();
    ExpectSpriteAndText();
    // Drops the line logged on opening, so that the one expected below can only come from the
    // reset.
    log.infos.clear();
    // SDL sends this event when textures are lost and have to be created again. The next shot must
    // handle it before it draws.
    SDL_Event reset{.type = SDL_RENDER_DEVICE_RESET};
    SDL_PushEvent(&reset);
    ExpectSpriteAndText();
    EXPECT_THAT(log.infos, ElementsAre(HasSubstr("Drawing with")));
}

TEST_F(ScreenTest, TheSoftwareRendererDrawsTheSameColours) {
    const Variable renderer("SDL_RENDER_DRIVER", "software");
    ASSERT_TRUE(Screen::Open({.width = 256, .height = 144, .offscreen = true}));
    EXPECT_THAT(log.infos.back(), HasSubstr("software"));
    DrawSpriteAndText();
    ExpectSpriteAndText();
}

TEST_F(ScreenTest, TheSoftwareRendererFillsLargeShapesWithTheRightPartOfTheirPicture) {
    const Variable renderer("SDL_RENDER_DRIVER", "software");
    ASSERT_TRUE(Screen::Open({.width = 2048, .height = 1152, .offscreen = true}));
    WriteContent("resources/halves.svg", SvgOf("width='2400' height='1000'",
                                               "<path fill='#ff0000' d='M0 0H1200V1000H0Z'/>"
                                               "<path fill='#0000ff' d='M1200 0H2400V1000H1200Z'/>"));
    const auto halves = Resources::Load<Sprite>("halves");
    for (const float degrees : {0.f, 3.f}) {
        // The picture is wider than the screen and overhangs it on the left, on both sides or on
        // the right, depending on where it starts.
        for (const float left : {-400.f, 0.f, 300.f}) {
            SCOPED_TRACE(Concat(degrees, " degrees, from ", left));
            Show([&](Painter& painter) {
                painter.SetTransform(Affine::Of({left, 100}, degrees, {1, 1}));
                painter.Draw(*halves, {{0, 0}, {2400, 1000}});
            });
            // Turning by 3 degrees shifts the border between the halves by less than 30 pixels at
            // this height, so probes 100 pixels to either side stay in their own colour.
            EXPECT_THAT(PixelAt(left + 1200 - 100, 600), IsColor(0xff0000));
            EXPECT_THAT(PixelAt(left + 1200 + 100, 600), IsColor(0x0000ff));
        }
    }
}

TEST_F(ScreenTest, AWindowKeepsItsPicturesWhileItIsResized) {
    const Variable driver("SDL_VIDEODRIVER", "offscreen");
    ASSERT_TRUE(Screen::Open({.width = 640, .height = 360}));
    ASSERT_TRUE(Screen::HasWindow());
    // Windows count y from the top and the screen from the bottom: 360 - 60 = 300.
    EXPECT_EQ(Screen::FromWindow({10, 60}), (Vec2{10, 300}));
    DrawSpriteAndText();
    ExpectSpriteAndText();

    Screen::SetSize(512, 288);
    EXPECT_EQ(Screen::Density(), .25f);
    // Density follows the new size at once, 512 / 2048 = .25, while the settled one stays at 640 /
    // 2048 until the size has been left alone for a while.
    EXPECT_EQ(Screen::SettledDensity(), .3125f);
    StepSeconds(.5);
    EXPECT_EQ(Screen::SettledDensity(), .25f);
    ExpectSpriteAndText();
}

TEST_F(ScreenTest, AWindowOfAnotherShapeHasThePictureInItsMiddle) {
    const Variable driver("SDL_VIDEODRIVER", "offscreen");
    constexpr struct {
        int width, height;
        Vec2 size, margin;
    } CASES[] = {{640, 360, {640, 360}, {0, 0}}, {600, 600, {600, 450}, {0, 75}}, {800, 300, {600, 300}, {100, 0}}};
    // The shape is limited to between 4:3 and 2:1. At 600 x 600 the height shrinks to 600 / (4 /
    // 3) = 450, with 75 left over above and below; at 800 x 300 the width shrinks to 300 * 2 =
    // 600, with 100 on either side.
    for (const auto& [width, height, size, margin] : CASES) {
        SCOPED_TRACE(width);
        ASSERT_TRUE(Screen::Open({.width = width, .height = height}));
        Screen::LimitShape(4.f / 3, 2);
        EXPECT_EQ(Screen::Size(), size);
        EXPECT_EQ(Screen::WindowSize(), (Vec2{float(width), float(height)}));
        // The margin is where the picture's upper left corner lies in the window, which is (0,
        // height) on the screen.
        EXPECT_EQ(Screen::FromWindow(margin), (Vec2{0, size.y}));
        EXPECT_EQ(Screen::ToWindow({size.x, 0}), margin + size);
        Show([&](Painter& painter) {
            painter.DrawRectangle({{-50, -50}, size + Vec2{50, 50}}, {.color = Color::Hex(0xff0000)});
        });
        EXPECT_THAT(PixelAt(0, 0), IsColor(0xff0000));
        EXPECT_THAT(PixelAt(size.x - 1, size.y - 1), IsColor(0xff0000));
    }
}

TEST_F(ScreenTest, AfterFullScreenAWindowFitsTheDisplayThatItIsOn) {
    const Variable driver("SDL_VIDEODRIVER", "offscreen");  // its display has 1024 x 768
    ASSERT_TRUE(Screen::Open({.fullScreen = true}));
    // Too large for the display, so the window shrinks by 1024 / 1536 to 1024 x 576 and keeps its
    // shape.
    Screen::SetSize(1536, 864);
    Screen::SetFullScreen(false);
    EXPECT_EQ(Screen::WindowSize(), (Vec2{1024, 576}));
}

TEST_F(ScreenTest, AWindowIsDrawnAnewOnlyForSomethingNew) {
    const Variable driver("SDL_VIDEODRIVER", "offscreen");
    ASSERT_TRUE(Screen::Open({.width = 640, .height = 360}));
    Drawing::SetSkipped(false);
    float left = 0;
    Sketch::Of([&](Painter& painter) { painter.Draw(*red, {{left, 0}, {100, 100}}); });
    Step(5);
    EXPECT_TRUE(Drawing::IsStill());

    const std::function<void()> news[] = {[&] { left = 1; }, [] { Drawing::Refresh(); },
                                          [] { Screen::SetSize(600, 340); }};
    // A changed stroke, an explicit refresh and a new size must each cause a new picture in the
    // very next frame, and stillness must return within five more.
    for (const auto& happen : news) {
        happen();
        Step();
        EXPECT_FALSE(Drawing::IsStill());
        Step(5);
        EXPECT_TRUE(Drawing::IsStill());
    }
}

TEST_F(ScreenTest, AShotThatCannotBeSavedIsReported) {
    Shoot();
    // The folder does not exist, and saving does not create it.
    EXPECT_FALSE(shot.SavePng(folder.path / "missing" / "shot.png"));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("shot.png")));
}

}  // namespace
