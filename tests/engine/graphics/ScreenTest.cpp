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
    const Variable x("DISPLAY", nullptr), wayland("WAYLAND_DISPLAY", "nowhere"), driver("SDL_VIDEODRIVER", nullptr);
    EXPECT_FALSE(Screen::Open({}));
    EXPECT_FALSE(Screen::IsOpen());
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("no display")));
    EXPECT_TRUE(Drawing::Shot().pixels.empty());
}

TEST_F(ScreenTest, DrawsInEveryFrameUnlessSkipped) {
    int draws = 0;
    Sketch::Of([&](Painter&) { ++draws; });
    Step(3);
    EXPECT_EQ(draws, 0);
    Drawing::SetSkipped(false);
    Step(3);
    EXPECT_EQ(draws, 3);
}

TEST_F(ScreenTest, PicturesComeBackAfterTheGraphicsCardWasReset) {
    DrawSpriteAndText();
    ExpectSpriteAndText();
    log.infos.clear();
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

TEST_F(ScreenTest, AWindowKeepsItsPicturesWhileItIsResized) {
    const Variable driver("SDL_VIDEODRIVER", "offscreen");
    ASSERT_TRUE(Screen::Open({.width = 640, .height = 360}));
    ASSERT_TRUE(Screen::HasWindow());
    EXPECT_EQ(Screen::FromWindow({10, 60}), (Vec2{10, 300}));
    DrawSpriteAndText();
    ExpectSpriteAndText();

    Screen::SetSize(512, 288);
    EXPECT_EQ(Screen::Density(), .25f);
    EXPECT_EQ(Screen::SettledDensity(), .3125f);
    StepSeconds(.5);
    EXPECT_EQ(Screen::SettledDensity(), .25f);
    ExpectSpriteAndText();
}

TEST_F(ScreenTest, AShotThatCannotBeSavedIsReported) {
    Shoot();
    EXPECT_FALSE(shot.SavePng(folder.path / "missing" / "shot.png"));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("shot.png")));
}

}  // namespace
