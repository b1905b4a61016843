/*
 * Checks drawn labels by their pixels. The fixture's sketch draws one label each frame from the
 * fields layout, look, place and scale, so a test changes these, calls Write to lay out, step and
 * take a picture, and then measures with Ink. The test of the growing popup reads the batch
 * instead, to compare the size of the label's texture with its size on the screen.
 */
#include "engine/text/Label.h"

#include "../graphics/Sketch.h"
#include "engine/graphics/Batch.h"
#include "engine/graphics/Drawing.h"
#include "engine/graphics/Gpu.h"

namespace {

class LabelTest : public SketchTest {
protected:
    static constexpr Vec2 MIDDLE{128, 72};

    LabelTest() {
        Sketch::Of([this](Painter& painter) {
            painter.SetTransform(Affine::Of(place, 0, {scale, scale}));
            label.Draw(painter, layout, {}, look);
        });
    }

    void Write(std::string text, float size, Asset<Font> font = {}) {
        layout = TextLayout(std::move(text), {.font = font, .size = size, .alignment = TextAlignment::Center});
        Step(2);
        Shoot();
    }

    Rect Ink(uint8_t Pixel::*channel) const {
        // Begins inside out, so that the first bright pixel sets all sides. Both corners of a
        // pixel are included: one lit at (3, 4) gives 3 to 4 by 4 to 5. With none lit the
        // rectangle stays inside out.
        Rect ink{{1e9f, 1e9f}, {}};
        for (int y = 0; y < shot.height; ++y)
            for (int x = 0; x < shot.width; ++x)
                if (PixelAt(x, y).*channel > 127)
                    ink = ink.Including({float(x), float(y)}).Including({x + 1.f, y + 1.f});
        return ink;
    }

    Label label;
    TextLayout layout;
    TextLook look;
    Vec2 place = MIDDLE;
    float scale = 1;
};

TEST_F(LabelTest, CapitalsAndJapaneseSitInTheMiddleAndAreAsWideAsMeasured) {
    for (const auto& font : Resources::LoadAll<Font>("Fonts")) {
        const float air = font->name == "Hand" ? .36f : 0;  // round handwritten letters, as a share of their size
        for (const char* text : {"HOTEL 12 TIDE", "国国国国", "ПОРТ"}) {
            for (const float size : {13.3f, 30.f}) {
                Write(text, size, font);
                const Rect ink = Ink(&Pixel::r);
                EXPECT_NEAR(ink.Center().y, MIDDLE.y, 1.5) << font->name << text << size;
                EXPECT_NEAR(ink.Center().x, MIDDLE.x, 1.5) << font->name << text << size;
                // The letters' own side margins, about 0.12 of the size, are measured but hold no
                // ink: 3.6 pixels at size 30.
                EXPECT_NEAR(ink.Width(), layout.Size().x - size * .12f, 3 + size * air) << font->name << text << size;
            }
        }
    }
}

TEST_F(LabelTest, TallAccentsDoNotMoveTheBaseline) {
    for (const auto& font : Resources::LoadAll<Font>("Fonts")) {
        Write("HA", 50, font);
        // Neither H nor A reaches below the baseline, so the lowest ink marks it; rows count
        // upwards.
        const float baseline = Ink(&Pixel::r).min.y;
        Write("HẪ", 50, font);
        EXPECT_EQ(Ink(&Pixel::r).min.y, baseline) << font->name;
    }
}

TEST_F(LabelTest, OutlineAndShadowSurroundTheLettersAndFadeWithThem) {
    look = {Color::Hex(0xff0000), Color::Hex(0x00ff00), 2, Color::Hex(0x0000ff), {0, -3}};
    scale = 2;
    Write("I", 60);
    const Rect letter = Ink(&Pixel::r), outline = Ink(&Pixel::g);
    // At scale 2 an outline of 2 is 4 pixels wide on each side, and the shadow, cast by the
    // outlined letter, falls 3 * 2 = 6 lower.
    EXPECT_EQ(outline, (Margins{-4, -4, -4, -4}.Inside(letter)));
    EXPECT_EQ(Ink(&Pixel::b).min.y, outline.min.y - 6);

    look.color.a = .5f;
    // The tag changes the colour but not the alpha of the look, so white at half alpha over black
    // gives 0x80 in each channel. Green from the outline beneath would raise the middle one.
    Write("<color=white>I</color>", 60);
    EXPECT_THAT(PixelAt(128, 72), IsColor(0x808080)) << "the outline must not show through";
}

TEST_F(LabelTest, ItIsEquallyCrispBetweenPixels) {
    Write("Marram", 20);
    // A copy, as the next Write replaces the shot.
    const Bitmap onPixels = shot;
    place.y += .25f;
    Write("Marram", 20);
    EXPECT_TRUE(std::ranges::equal(shot.pixels, onPixels.pixels));
}

TEST_F(LabelTest, APopupThatGrowsStretchesItsTextAndThenMakesItCrisp) {
    Screen::SetSize(2048, 1152);
    layout = TextLayout("Level complete", {.size = 40});
    std::set<float> picturesSeen;
    const auto texelsPerPixel = [&] {
        Step();
        Batch batch(nullptr);
        Drawing::Gather(batch);
        const Batch::Call& call = batch.Calls().at(0);
        const auto& corners = call.vertices;
        // Rounded, so that float noise in the coordinates does not count as a new picture in the
        // set.
        const float texels = std::round((corners[1].source.x - corners[0].source.x) * call.texture->Size().x);
        picturesSeen.insert(texels);
        return texels / (corners[1].at.x - corners[0].at.x);
    };
    // While the scale changes in each frame, the texture may be stretched a little but not remade
    // each time: two widths at most are allowed for the whole growth. Once the scale rests, texels
    // and pixels must match one to one.
    for (scale = .1f; scale < 1.2f; scale += .03f) EXPECT_GT(texelsPerPixel(), .7f) << scale;
    EXPECT_LE(picturesSeen.size(), 2u);

    for (int frame = 0; frame < 5; ++frame) texelsPerPixel();
    EXPECT_NEAR(texelsPerPixel(), 1, 1e-4);
}

TEST_F(LabelTest, AbsurdTextsDoNoHarm) {
    look.outlineColor = Color::BLACK;
    look.outlineWidth = 2;
    Write(std::string(3000, 'W'), 30);
    // The length is given because of the zero byte, at which the text would end otherwise: four
    // single bytes and three for U+200B.
    Write(std::string("\xff\0\t \u200b", 7), 30);
    Write(" ", 0);
    Write("I", 20000);
    EXPECT_THAT(PixelAt(128, 72), IsColor(0xffffff));
}

}  // namespace
