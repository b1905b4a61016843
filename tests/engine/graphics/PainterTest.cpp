/*
 * Checks what a Painter leaves on the screen and how a Batch groups it into calls. Most tests hand
 * their strokes to Show, which draws them for a single shot, and then compare pixels with colours
 * worked out by hand. The tests of Rest and of shared calls leave a Sketch in place instead, and
 * step frames or gather a batch of their own. Unpainted screen is black, and y runs upwards.
 */
#include "Sketch.h"
#include "engine/graphics/Batch.h"
#include "engine/graphics/Drawing.h"
#include "engine/graphics/Gpu.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Polygon.h"
#include "engine/graphics/Rest.h"
#include "engine/graphics/Sprite.h"

namespace {

constexpr unsigned BLACK = 0, WHITE = 0xffffff, RED = 0xff0000, GREEN = 0x00ff00, BLUE = 0x0000ff;
constexpr Rect SQUARE{{20, 20}, {120, 120}};

class PainterTest : public SketchTest {
protected:
    const Asset<Sprite> white = Sprite::Blank("white", {64, 64}, Color::WHITE);

    // At this screen's density 30 pixels wide: a red rim of 10 around a middle that is green left and blue right.
    const Asset<Sprite> framed =
        Sprite::FromBytes("framed", SvgOf("width='240' height='240' data-border='80 80 80 80'", R"(
        <path d='M0 0H240V240H0Z' fill='#f00'/><path d='M80 80h40v80H80Z' fill='#0f0'/>
        <path d='M120 80h40v80H120Z' fill='#00f'/>)"));

    // One letter a pixel: the strongest channel, or '.' for black and '?' for a blend.
    std::string Row(int y, int from, int to) const {
        // A letter needs a nearly pure colour, so white comes out as '?' just like a blend.
        std::string row;
        for (int x = from; x < to; ++x) {
            const Pixel pixel = PixelAt(x, y);
            const auto is = [&](unsigned rgb) { return IsColor(rgb).Matches(pixel); };
            row += is(RED) ? 'r' : is(GREEN) ? 'g' : is(BLUE) ? 'b' : is(BLACK) ? '.' : '?';
        }
        return row;
    }
};

TEST_F(PainterTest, PaintsMixWithWhatLiesBeneath) {
    const struct {
        const char* name;
        Paint paint;
        unsigned expected;
    } cases[] = {
        {"tinted", {.color = Color::Hex(0xff8000)}, 0xff8000},
        {"half faded", {.color = Color::Hex(RED, .5f)}, 0xa02020},
        {"fully faded", {.color = Color::Hex(RED, 0)}, 0x404040},
        {"glowing", {.color = Color::Hex(RED, .5f), .additive = true}, 0xc04040},
        {"darkened", {.darkening = Color::BLACK.WithAlpha(.75f)}, 0x404040},
        {"towards a colour", {.color = Color::Hex(RED), .darkening = Color::Hex(BLUE, .5f)}, 0x800080},
        {"towards a colour, faded", {.color = Color::Hex(RED, .5f), .darkening = Color::Hex(BLUE)}, 0x2020a0},
    };
    for (const auto& [name, paint, expected] : cases) {
        // Each paint goes over an opaque grey of 0x40, once through a white sprite and once as a
        // plain rectangle, and both must agree. Half faded red gives (0xff + 0x40) / 2 = 0xa0 in
        // red and 0x20 elsewhere, while glowing adds 0x80 to the grey and leaves the other
        // channels at 0x40. Darkening blends the tinted colour towards its own and leaves the
        // opacity to color, hence half blue over grey in the last case.
        Show([&](Painter& painter) {
            painter.DrawRectangle({{}, Screen::Size()}, {.color = Color::Hex(0x404040)});
            painter.Draw(*white, SQUARE, paint);
            painter.DrawRectangle({{140, 20}, {200, 120}}, paint);
        });
        EXPECT_THAT(PixelAt(70, 70), IsColor(expected)) << name;
        EXPECT_THAT(PixelAt(170, 70), IsColor(expected)) << name << ", as a rectangle";
    }
}

TEST_F(PainterTest, AnEnlargedPictureHasNoDarkRimAndDarkeningKeepsItsShape) {
    const auto disc =
        Sprite::FromBytes("disc", SvgOf("width='32' height='32'", "<circle cx='16' cy='16' r='14' fill='#fff'/>"));
    Show([&](Painter& painter) {
        painter.DrawRectangle({{}, Screen::Size()}, {});
        painter.Draw(*disc, SQUARE);
        painter.Draw(*disc, {{140, 20}, {240, 120}}, {.darkening = Color::Hex(BLUE)});
    });
    // White on white must stay white across both edges of the disc. Colour bleeding in from the
    // transparent pixels around it would show as a dark ring.
    for (int x = 15; x < 125; ++x) EXPECT_THAT(PixelAt(x, 50), IsColor(WHITE)) << x;
    EXPECT_THAT(PixelAt(190, 70), IsColor(BLUE));
    // A corner of the blue disc's square, outside the circle: darkening must not colour what is
    // transparent.
    EXPECT_THAT(PixelAt(142, 22), IsColor(WHITE));
}

TEST_F(PainterTest, ClipsNestAndCutTurnedShapesWithoutMovingTheirPicture) {
    Show([&](Painter& painter) {
        painter.PushClip({{50, 0}, {200, 144}});
        // Clips intersect, which leaves x from 50 to 75 and y from 60 to 80 until the pop brings
        // back the first one alone.
        painter.PushClip({{0, 60}, {75, 80}});
        painter.SetTransform(Affine::Of({70, 70}, 180, {1, 1}));
        painter.Draw(*framed, Rect::Around({}, {120, 120}));
        painter.PopClip();
        painter.SetTransform({});
        painter.DrawRectangle({{0, 0}, {256, 10}}, {.color = Color::Hex(GREEN)});
    });
    // Half a turn puts blue on the left. The picture is 120 wide, so its middle covers 50 to 90
    // and changes colour at 70; the clip cuts it at 75, leaving 20 blue and 5 green pixels.
    EXPECT_EQ(Row(70, 47, 77), "...bbbbbbbbbbbbbbbbbbbbggggg..");
    EXPECT_THAT(PixelAt(60, 59), IsColor(BLACK));
    EXPECT_THAT(PixelAt(60, 80), IsColor(BLACK));
    EXPECT_EQ(Row(5, 48, 52) + Row(5, 198, 202), "..gggg..");

    // This sketch stays alive and never pops its empty clip, which would hide the square if it
    // carried over.
    Sketch::Of([](Painter& painter) { painter.PushClip({}); });
    Show([&](Painter& painter) { painter.Draw(*white, SQUARE); });
    EXPECT_THAT(PixelAt(70, 70), IsColor(WHITE)) << "a clip that was left behind reaches the next drawable";
}

TEST_F(PainterTest, BordersKeepTheirSizeWhileTheMiddleStretchesOrRepeats) {
    const Paint snapped{.snap = true};
    // The scale from border units to pixels: at a density of 1/8 a border of 80 becomes 10 pixels.
    const Slicing slicing{Screen::Density()};
    Show([&](Painter& painter) {
        // Snapping moves 1.3 and 101.3 to 1 and 101, so the rims start and end on whole pixels.
        painter.DrawSliced(*framed, {{1.3f, 0}, {101.3f, 30}}, snapped, slicing);
        painter.DrawTiled(*framed, {{1.3f, 35}, {44.3f, 65}}, snapped, slicing);
        painter.DrawSliced(*framed, {{1, 70}, {41, 100}}, snapped, {Screen::Density(), false});
        painter.DrawSliced(*framed, {{1, 105}, {11, 135}}, snapped, slicing);
    });
    EXPECT_THAT(Row(15, 0, 102), testing::MatchesRegex("\\.r{10}\\?{0,4}g{32,}\\?{0,8}b{32,}\\?{0,4}r{10}\\."));
    // Between the borders lie 43 - 20 = 23 pixels: two whole tiles of 10 and the first 3 of
    // another, cut off rather than squeezed.
    EXPECT_EQ(Row(50, 0, 45), ".rrrrrrrrrrgggggbbbbbgggggbbbbbgggrrrrrrrrrr.");
    // With false as the second value of the slicing, the middle stays empty.
    EXPECT_EQ(Row(85, 0, 42), ".rrrrrrrrrr....................rrrrrrrrrr.");
    EXPECT_EQ(Row(120, 0, 12), ".rrrrrrrrrr.") << "borders shrink where they would overlap";
}

TEST_F(PainterTest, TranslucentSlicesAndSectorsLeaveNoSeams) {
    white->border = {10, 10, 10, 10};
    const Paint half{.color = Color::WHITE.WithAlpha(.5f)};
    Show([&](Painter& painter) {
        painter.SetTransform(Affine::Of({64.3f, 72.6f}, 17, {1.1f, 1.1f}));
        // The turn, the odd scale and the fractional border keep the slices' edges off the pixel
        // grid, where a gap or a double cover would show.
        painter.DrawSliced(*white, Rect::Around({}, {100, 100}), half, {3.3f});
        painter.SetTransform({});
        painter.DrawFilled(*white, {{140.5f, 20.5f}, {240.5f, 120.5f}},
                           {FillMethod::Radial360, FillOrigin::Top, true, .9f}, half);
    });
    for (int y = 35; y < 68; ++y) {
        for (int x = 30; x < 100; ++x) {
            // Half white on black is 0x80. A pixel covered twice would be about 0xc0, and one in a
            // gap darker. The rows end below the middle of the filled square, because the tenth
            // that .9 leaves out lies beside its top.
            ASSERT_THAT(PixelAt(x, y), IsColor(0x808080)) << x << ", " << y;
            ASSERT_THAT(PixelAt(x + 125, y), IsColor(0x808080)) << x << ", " << y;
        }
    }
}

TEST_F(PainterTest, FillsGrowFromTheirOrigin) {
    using enum FillMethod;
    using enum FillOrigin;
    // Probes round the square, clockwise from just right of the top's middle.
    constexpr Vec2 PROBES[] = {{.65f, .9f}, {.9f, .65f}, {.9f, .35f}, {.65f, .1f},
                               {.35f, .1f}, {.1f, .35f}, {.1f, .65f}, {.35f, .9f}};
    // A fill is method, origin, clockwise and amount. Seen from the centre, the first four probes
    // lie at about 21, 69, 111 and 159 degrees from the top, so .375 of a full circle, 135
    // degrees, lights three. Half circles turn about the middle of an edge and quarter circles
    // about a corner. An amount above 1 fills everything.
    const std::pair<Fill, std::string_view> cases[] = {
        {{Horizontal, Left, true, .25f}, ".....##."},    {{Horizontal, Right, true, .5f}, "####...."},
        {{Vertical, Bottom, true, .25f}, "...##..."},    {{Vertical, Top, true, .75f}, "###..###"},
        {{Radial360, Top, true, .375f}, "###....."},     {{Radial360, Top, false, .125f}, ".......#"},
        {{Radial360, Bottom, true, .875f}, "###.####"},  {{Radial360, Left, true, .25f}, "......##"},
        {{Radial360, Right, false, .5f}, "##....##"},    {{Radial180, Bottom, true, .5f}, "....####"},
        {{Radial180, Left, false, .5f}, "..####.."},     {{Radial180, Top, true, .5f}, "####...."},
        {{Radial90, BottomLeft, true, .5f}, "#....###"}, {{Radial90, TopLeft, false, .5f}, "...####."},
        {{Radial90, TopRight, true, .5f}, ".####..."},   {{Radial360, Top, true, 0}, "........"},
        {{Radial360, TopLeft, true, 7}, "########"},
    };
    for (const auto& [fill, expected] : cases) {
        Show([&](Painter& painter) { painter.DrawFilled(*white, SQUARE, fill); });
        std::string lit;
        for (const Vec2 probe : PROBES) lit += PixelAt(SQUARE.At(probe).x, SQUARE.At(probe).y).r > 128 ? '#' : '.';
        EXPECT_EQ(lit, expected) << EnumName(fill.method) << " from " << EnumName(fill.origin) << ", " << fill.amount;
    }
}

TEST_F(PainterTest, WhatDriftsGlidesAndWhatStopsIsCrisp) {
    Rest rest;
    Rect area = SQUARE;
    bool snapped = false;
    Sketch::Of([&](Painter& painter) { snapped = rest.Holds(painter, area); });
    // Steps draw nothing while drawing is skipped, and snapped would never be set.
    Drawing::SetSkipped(false);
    Step();
    EXPECT_TRUE(snapped);
    for (int frame = 0; frame < 40; ++frame) {
        area.min.x += .004f;
        Step();
        // The drift is far below a pixel a frame. The first three frames may still count as
        // resting; from then on it must be noticed.
        EXPECT_FALSE(snapped && frame > 2) << frame;
    }
    StepSeconds(.5);
    EXPECT_TRUE(snapped);
}

TEST_F(PainterTest, NeighboursShareOneCallAndWhatCannotBeSeenCostsNone) {
    Screen::SetSize(512, 288);
    const auto clear = Sprite::Blank("clear", {64, 64});
    Sketch::Of([&](Painter& painter) {
        painter.Draw(*white, {{}, Screen::Size()});
        // Two sprites and two ways of blending alternate here, and all ten squares must still fit
        // into one call.
        for (int i = 0; i < 10; ++i) painter.Draw(i % 2 ? *white : *framed, SQUARE, {.additive = i % 3 == 0});
        // Nothing from here on may add a vertex: a transparent sprite, a transparent tint, a place
        // right of the 512 pixels, an area that is not finite and a transform that flattens x to
        // nothing.
        painter.Draw(*clear, SQUARE);
        painter.Draw(*white, SQUARE, {.color = Color::CLEAR});
        painter.Draw(*white, {{600, 0}, {700, 100}});
        painter.DrawTiled(*white, {{0, 0}, {NAN, INFINITY}});
        painter.SetTransform(Affine::Of({50, 50}, 0, {0, 1}));
        painter.DrawSliced(*framed, SQUARE, {.snap = true});
    });
    Batch batch(nullptr);
    Drawing::Gather(batch);
    ASSERT_EQ(batch.Calls().size(), 2u);
    EXPECT_EQ(batch.Calls()[0].blend, Batch::Blend::Replace) << "an opaque backdrop needs no blending";
    // Ten squares of four corners each. The backdrop is in the other call, as it replaces instead
    // of blending.
    EXPECT_EQ(batch.Calls()[1].vertices.size(), 10u * 4);
}

TEST_F(PainterTest, ShapesJoinTheCallOfTheirTextureUnlessTheyWouldSlipBeneathAnother) {
    const auto one = std::make_shared<Texture>(8, 8, Texture::Use::Still);
    const auto other = std::make_shared<Texture>(8, 8, Texture::Use::Still);
    const struct {
        Texture& texture;
        Rect area;
    } shapes[] = {
        {*one, {{0, 0}, {50, 50}}},     {*other, {{100, 0}, {150, 50}}},
        {*one, {{0, 100}, {50, 140}}},  {*one, {{140, 40}, {900, 90}}},  // over the other's
        {*other, {{60, 60}, {90, 90}}},
    };
    Batch batch(nullptr);
    for (const auto& [texture, area] : shapes)
        batch.Add(Polygon{{.at = area.min}, {.at = {area.max.x, area.min.y}}, {.at = area.max}}, {.texture = &texture},
                  Color::WHITE, Batch::Blend::Over);
    std::vector<size_t> corners;
    for (const Batch::Call& call : batch.Calls()) corners.push_back(call.vertices.size());
    // The third triangle joins the first, as it touches nothing drawn in between. The fourth
    // overlaps the second and would slip beneath it in the first call, so it opens a new one. The
    // fifth goes back to the second call, since it lies clear of the fourth.
    EXPECT_THAT(corners, testing::ElementsAre(6, 6, 3));
}

}  // namespace
