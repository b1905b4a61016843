/*
 * Checks sprites from their bytes to the screen: reading size, pivot and border, refusing unusable
 * input, cutting parts out of an SVG, and sharing pages of the atlas. The tests on SpriteTest need
 * no screen, because a sprite knows its measures before it is drawn. Those on DrawnSpriteTest show
 * pictures through a Sketch and read pixels, or hold AtlasSlot objects and count the pages in use.
 */
#include "Sketch.h"
#include "engine/base/Time.h"
#include "engine/base/Workers.h"
#include "engine/graphics/AtlasSlot.h"
#include "engine/graphics/CutOut.h"
#include "engine/graphics/Drawing.h"
#include "engine/graphics/StreamingTexture.h"
#include "engine/resources/Content.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// The origin lies at the middle of the lower edge. The figure holds traps for the parser: a group
// inside a comment, a nested group, and a hidden one that is moved by a transform.
const std::string FIGURE = SvgOf("viewBox='-100 -200 200 200'", R"svg(
    <style>.coat{fill:#f00;stroke:#00f;stroke-width:8}</style>
    <!-- <g id="old"><rect x="-100" y="-200" width="200" height="200"/></g> -->
    <g id="body"><g id="inner"><rect class="coat" x="-20" y="-80" width="60" height="60"/></g></g>
    <g id="hat" display="none" transform="translate(0 -100)"><rect x="-50" y="-60" width="40" height="20" fill="#0f0"/></g>)svg");

// Four colours: red and green above, blue and half-clear white below.
Bitmap Quarters(int side) {
    Bitmap bitmap(side, side);
    constexpr Pixel COLORS[2][2] = {{{255, 0, 0, 255}, {0, 255, 0, 255}}, {{0, 0, 255, 255}, {255, 255, 255, 128}}};
    // Row 0 is the top. Doubling before the division gives index 0 for the first half of the side
    // and 1 for the second.
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) bitmap.Row(y)[x] = COLORS[2 * y / side][2 * x / side];
    return bitmap;
}

using SpriteTest = EngineTest;

TEST_F(SpriteTest, KnowsSizePivotAndBorderWithoutAScreen) {
    // The view box is half the stated size, so its units count double: the pivot is 50 pixels from
    // the left and 100 from the top, and the borders double too. The pivot counts from the corner
    // of the view box, not from its origin. The stroke-width in front must not be taken for the
    // width.
    WriteContent("resources/Sign.svg", SvgOf("stroke-width='3' width='200px' height='100' viewBox='-50 -25 100 50' "
                                             "data-pivot='25 50' data-border='1 2 3 4'",
                                             ""));
    const auto sign = Resources::Load<Sprite>("Sign");
    EXPECT_TRUE(Workers::HasCaughtUpWith(Time::FrameNumber()));
    EXPECT_EQ(sign->name, "Sign");
    EXPECT_EQ(sign->Bounds(), (Rect{{-.5f, 0}, {1.5f, 1}}));
    EXPECT_EQ(sign->border, (Margins{2, 4, 6, 8}));

    // The explicit length is needed because the bytes contain zeros, which would end the string
    // early. They stop before any picture data, so the size has to come from the header alone.
    const std::string jpegHead("\xff\xd8\xff\xe0\0\4ab\xff\xc4\0\2\xff\xc2\0\x0b\x08\x01\x2c\x01\xaa", 21);
    EXPECT_EQ(Sprite::FromBytes("photo", jpegHead)->Size(), (Vec2{426, 300}));
}

TEST_F(SpriteTest, RefusesWhatIsNoPicture) {
    // The eight bytes of 7f stand where a PNG keeps its width and height, about two billion each.
    const std::string hugePng = std::string("\x89PNG\r\n\x1a\n\0\0\0\rIHDR", 16) + std::string(8, '\x7f');
    for (const std::string& bytes :
         {std::string(), std::string("<html>404</html>"), std::string("\x89PNG"), std::string("\xff\xd8\xff"),
          std::string("<svg"), SvgOf("width='100%' height='100%'", ""), SvgOf("viewBox='0 0 -1 5'", ""), hugePng})
        EXPECT_EQ(Sprite::FromBytes("download", bytes), nullptr) << bytes;

    WriteContent("resources/Sizeless.svg", SvgOf("", ""));
    WriteContent("resources/Odd.svg", SvgOf("width='8' height='8' data-border='1 2'", ""));
    EXPECT_EQ(Resources::Load<Sprite>("Sizeless"), nullptr);
    EXPECT_NE(Resources::Load<Sprite>("Odd"), nullptr);
    // Just these two errors: the refused downloads above report nothing. A wrong border is
    // reported too, but the sprite still loads without it.
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Sizeless.svg"), HasSubstr("Odd.svg: data-border needs 4")));
}

TEST_F(SpriteTest, RefusesWhatWouldTakeForeverToDraw) {
    std::string pieces = "M0 0";
    for (int i = 0; i < 300'000; ++i) pieces += i % 2 ? "h9" : "v-9";
    // What counts is the number of pieces to draw. Dashes of 0.01 and 9 split a line of 900 into
    // about 100 pairs, which is fine, while 0.0001 makes 9 million pieces. The limit has to hold
    // however the dashes are given: as an attribute, in a style, inherited from a group or through
    // a class.
    const std::pair<std::string, bool> cases[] = {
        {Concat("<path d='", pieces, "'/>"), false},
        {"<path d='M0 0H900' stroke='#999693' stroke-dasharray='0.01 9'/>", true},
        {"<path d='M0 0H900' stroke-dasharray='none'/>", true},
        {"<path d='M0 0H900' stroke='#000' stroke-dasharray='0.0001'/>", false},
        {"<path d='M0 0H9e30' style='stroke:#000;stroke-dasharray:1,2'/>", false},
        {"<g stroke-dasharray='.0001'><path d='M0 0H900' stroke='#000'/></g>", false},
        {"<style>.a{stroke-dasharray:.0001}</style><path class='a' d='M0 0H900'/>", false},
    };
    for (const auto& [shapes, isDrawn] : cases)
        EXPECT_EQ(Sprite::FromBytes("cloth", SvgOf("width='900' height='9'", shapes)) != nullptr, isDrawn)
            << shapes.substr(0, 100);
}

TEST_F(SpriteTest, APartIsCroppedAroundTheFilesOrigin) {
    WriteContent("resources/Figure.svg", FIGURE);
    const auto figure = Resources::Load<CutOut>("Figure");
    // Only groups at the top level are parts, so neither the nested one nor the one in the comment
    // is listed.
    EXPECT_THAT(figure->Groups(), ElementsAre("body", "hat"));
    EXPECT_EQ(Resources::Load<Sprite>("Figure#hat"), figure->Part("hat"));
    EXPECT_EQ(Resources::Load<Sprite>("Figure#inner"), nullptr);

    // The transform moves the hat to between -160 and -140 in the file, where y points down, so
    // its centre is at 150 upwards. It is measured although it is hidden, and the crop leaves
    // about 2 pixels around its 40 x 20.
    const Rect bounds = figure->Part("hat")->PixelBounds();
    EXPECT_LT((bounds.Center() - Vec2{-30, 150}).Length(), 1);
    EXPECT_NEAR(bounds.Width(), 44, 2);
    EXPECT_NEAR(bounds.Height(), 24, 2);
}

using DrawnSpriteTest = SketchTest;

TEST_F(DrawnSpriteTest, APaletteChangesOnlyWhatItNames) {
    WriteContent("resources/Figure.svg", FIGURE);
    const auto figure = Resources::Load<CutOut>("Figure");
    // The extra style overrides the fill of the class and says nothing of its stroke, which must
    // stay blue.
    const Asset<Sprite> parts[] = {figure->Part("body"), figure->Part("body", ".coat { fill: #ff0 }")};
    Show([&](Painter& painter) {
        for (const int i : {0, 1}) {
            painter.SetTransform({.origin = {50.f + 100 * i, 0}});
            painter.Draw(*parts[i], parts[i]->PixelBounds());
        }
    });
    EXPECT_THAT(PixelAt(60, 50), IsColor(0xff0000));
    EXPECT_THAT(PixelAt(160, 50), IsColor(0xffff00));
    // The left edge of the second figure, 150 - 20 = 130, in the middle of its stroke.
    EXPECT_THAT(PixelAt(130, 50), IsColor(0x0000ff));
}

TEST_F(DrawnSpriteTest, APngShowsWholeAndMuchReduced) {
    ASSERT_TRUE(Quarters(64).SavePng(folder.Write("content/resources/Quarters.png", "")));
    Bitmap stripes(128, 128);
    // The width is a multiple of 8, so the stripes stand upright, 2 white columns in every 8.
    // Shrunk to an eighth, each pixel covers a whole period with a mean of 255 / 4, about 0x40.
    for (size_t i = 0; i < stripes.pixels.size(); ++i)
        stripes.pixels[i] = i % 8 < 2 ? Pixel{255, 255, 255, 255} : Pixel{0, 0, 0, 255};
    ASSERT_TRUE(stripes.SavePng(folder.Write("content/resources/Stripes.png", "")));

    const auto quarters = Resources::Load<Sprite>("Quarters");
    // Enough bytes remain for the size, so a sprite is created and its damage shows only on
    // drawing. It is drawn last over the quarters and must leave them as they are.
    const auto damaged = Sprite::FromBytes("damaged", Content::Read("resources/Quarters.png")->substr(0, 40));
    Show([&](Painter& painter) {
        painter.Draw(*quarters, {{0, 0}, {64, 64}});
        painter.Draw(*Resources::Load<Sprite>("Stripes"), {{150, 0}, {166, 16}});
        painter.Draw(*damaged, {{0, 0}, {64, 64}});
    });
    EXPECT_THAT(PixelAt(0, 63), IsColor(0xff0000));
    EXPECT_THAT(PixelAt(0, 0), IsColor(0x0000ff));
    EXPECT_THAT(PixelAt(63, 0), IsColor(0x808080));
    EXPECT_THAT(PixelAt(158, 8), IsColor(0x404040)) << "fine stripes blend to their mean";
    EXPECT_THAT(log.warnings, testing::Contains(HasSubstr("damaged")));
}

TEST_F(DrawnSpriteTest, AnSvgIsSharpAgainWhenEnlargedOrTheScreenGrows) {
    const auto halves =
        Sprite::FromBytes("halves", SvgOf("width='160' height='160'", "<path d='M0 0h80v160H0Z' fill='#fff'/>"));
    // The same sprite is shown at its natural 20 pixels, at four times that, and on a screen eight
    // times as wide. The edge must fall exactly between two pixels each time, which a merely
    // stretched picture would blur.
    for (const auto& [width, side] : {std::pair(256, 20), {256, 80}, {2048, 160}}) {
        Screen::SetSize(width, width * 9 / 16);
        Show([&](Painter& painter) { painter.Draw(*halves, {{}, Vec2{1, 1} * side}); });
        EXPECT_THAT(PixelAt(side / 2 - 1, 10), IsColor(0xffffff)) << side;
        EXPECT_THAT(PixelAt(side / 2, 10), IsColor(0)) << side;
    }
}

TEST_F(DrawnSpriteTest, TheStripsOfALargePictureJoinWithoutASeam) {
    Screen::SetSize(1000, 700);
    const auto backdrop = Sprite::FromBytes("backdrop", SvgOf("viewBox='-24 -100 2048 1433'", R"svg(
        <linearGradient id="fade" gradientUnits="userSpaceOnUse" x1="0" y1="-100" x2="0" y2="1333">
        <stop offset="0" stop-color="#f00"/><stop offset="1" stop-color="#00f"/></linearGradient>
        <rect x="-24" y="-100" width="2048" height="1433" fill="url(#fade)"/>)svg"));
    Show([&](Painter& painter) { painter.Draw(*backdrop, {{}, Screen::Size()}); });
    for (int y = 0; y < 700; ++y) {
        // Red falls evenly from 255 in the top row to 0 at the bottom while blue rises. Checking
        // every row finds a step wherever two strips meet.
        const unsigned red = y * 255 / 699;
        for (const int x : {0, 999}) ASSERT_THAT(PixelAt(x, y), IsColor(red << 16 | (255 - red), 4)) << x << ", " << y;
    }
}

TEST_F(DrawnSpriteTest, AStreamShowsItsLatestPixelsWithoutAlpha) {
    StreamingTexture video(1920, 1080);
    const auto show = [&] {
        Show([&](Painter& painter) {
            painter.DrawRectangle({{}, Screen::Size()}, {.color = Color::Hex(0x808080)});
            painter.Draw(video, {{}, {100, 100}});
        });
    };
    show();
    // Before its first update the stream is opaque black and hides the grey behind it.
    EXPECT_THAT(PixelAt(50, 50), IsColor(0));

    Bitmap frame = Quarters(8);
    for (Pixel& pixel : frame.pixels) pixel.a = 0;
    // Only the left 4 of the 8 columns are handed over, while the stride still spans a full row.
    // That is why the right side shows red and blue instead of green and white. The new size
    // differs from the one given at the start, and the alpha of 0 is ignored.
    video.Update(&frame.pixels[0].r, 4, 8, 8 * sizeof(Pixel));
    show();
    EXPECT_THAT(PixelAt(90, 90), IsColor(0xff0000));
    EXPECT_THAT(PixelAt(90, 10), IsColor(0x0000ff));
}

TEST_F(DrawnSpriteTest, SlotsNeverOverlapAndTheirRoomIsUsedAgain) {
    std::vector<std::unique_ptr<AtlasSlot>> slots(150);
    for (size_t i = 0; i < 3000; ++i) {
        // Squares modulo 149 hit only 75 different places, so slots are replaced over and over in
        // a scattered order.
        auto& slot = slots[i * i % 149];
        // Freed before the new slot is made, so that its room can be used for it.
        slot.reset();
        auto fresh = std::make_unique<AtlasSlot>(10 + i * 37 % 200, 10 + i * 53 % 150);
        // An area's y ends are swapped here, because Overlaps needs the smaller one in min.
        const auto upright = [](Rect area) { return Rect{{area.min.x, area.max.y}, {area.max.x, area.min.y}}; };
        for (const auto& other : slots) {
            if (!other || &other->GetTexture() != &fresh->GetTexture()) continue;
            ASSERT_FALSE(upright(other->Area()).Overlaps(upright(fresh->Area()))) << i;
        }
        slot = std::move(fresh);
    }
    EXPECT_LE(AtlasSlot::PageCount(), 2);
    slots.clear();
    EXPECT_EQ(AtlasSlot::PageCount(), 0);
}

TEST_F(DrawnSpriteTest, APageIsReadyBeforeTheLastOneIsFull) {
    Drawing::SetSkipped(false);
    // Together a million pixels, which still fit on one page but leave little room.
    const AtlasSlot slots[] = {{500, 500}, {500, 500}, {1000, 250}, {1000, 250}};
    ASSERT_EQ(AtlasSlot::PageCount(), 1);
    Step(10);
    EXPECT_EQ(AtlasSlot::PageCount(), 1) << "what came last may still be moving";
    Step(60);
    EXPECT_EQ(AtlasSlot::PageCount(), 2);
    // The spare page is itself empty, so waiting longer must not add another.
    Step(60);
    EXPECT_EQ(AtlasSlot::PageCount(), 2);
}

TEST_F(DrawnSpriteTest, APictureReachesTheGraphicsCardBeforeItIsFirstDrawn) {
    const auto sprite = Resources::Load<Sprite>("Art/Interface/dot");
    ASSERT_EQ(AtlasSlot::PageCount(), 0);
    Drawing::SetSkipped(false);
    // Nothing draws the sprite in this frame. Loading alone took no page, and one step is enough
    // to give it a place.
    Step();
    EXPECT_EQ(AtlasSlot::PageCount(), 1);
}

}  // namespace
