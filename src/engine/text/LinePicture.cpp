/*
 * Draws one laid-out line of text into a bitmap and keeps it in a slot of a texture atlas. The
 * constructor fixes the scale first, since room, lettering and effects are all measured with it.
 * It collects the runs as coverage, one layer for each kind of paint, and puts outline and shadow
 * in front of that list. The layers are then painted in list order, cropped to their ink. The area
 * is divided by the same scale again, so the picture keeps its size in reference pixels even where
 * the scale was lowered.
 */
#include "engine/text/LinePicture.h"

#include <climits>

#include "engine/graphics/Gpu.h"
#include "engine/text/Typeface.h"

namespace {

constexpr float LARGEST_EM = 512;                         // device pixels; larger text is stretched
constexpr float ABOVE = 1.4f, BELOW = .6f, BESIDE = .5f;  // ems of room for accents and overhangs

// The letters that are painted alike.
struct Coat {
    Color color;
    Coverage coverage;
    bool swells = false;
};

// Right and bottom are exclusive: ink in columns 3 to 5 gives left 3 and right 6.
struct Box {
    int left = 0, top = 0, right = 0, bottom = 0;
};

Box InkOf(const std::vector<Coat>& coats) {
    // These limits give way to the first row with ink; if there is none, right stays 0, which the
    // constructor takes as "no ink".
    Box ink{INT_MAX, INT_MAX, 0, 0};
    for (const Coat& coat : coats) {
        const Coverage& coverage = coat.coverage;
        for (int y = 0; y < coverage.height; ++y) {
            const uint8_t* row = coverage.Row(y);
            int first = 0, last = coverage.width;
            while (first < last && row[first] == 0) ++first;
            while (first < last && row[last - 1] == 0) --last;
            if (first < last)
                ink = {std::min(ink.left, first), std::min(ink.top, y), std::max(ink.right, last),
                       std::max(ink.bottom, y + 1)};
        }
    }
    return ink;
}

void PaintOver(Bitmap& bitmap, const Coat& coat, Box part) {
    const auto [r, g, b, opacity] = Pixel::Of(coat.color);
    for (int y = 0; y < bitmap.height; ++y) {
        const uint8_t* from = coat.coverage.Row(part.top + y) + part.left;
        Pixel* to = bitmap.Row(y);
        for (int x = 0; x < bitmap.width; ++x, ++to) {
            if (from[x] == 0) continue;
            // Colours are stored already weighted by alpha: red 200 at alpha 128 over a pixel of
            // zeros becomes (200 * 128 + 127) / 255 = 100.
            const int alpha = from[x] * opacity / 255, rest = 255 - alpha;
            to->r = (r * alpha + to->r * rest + 127) / 255;
            to->g = (g * alpha + to->g * rest + 127) / 255;
            to->b = (b * alpha + to->b * rest + 127) / 255;
            to->a = alpha + (to->a * rest + 127) / 255;
        }
    }
}

// Puts the outline and the shadow behind the letters.
void AddEffects(std::vector<Coat>& coats, const LinePicture::Style& style) {
    const TextLook& look = style.look;
    // The size comes from the first coat, so there must be one, and all coats must be equally
    // large.
    const Coverage blank(coats[0].coverage.width, coats[0].coverage.height);
    const bool outlined = look.outlineWidth > 0 && look.outlineColor.a > 0;
    Coverage shape = blank;
    for (Coat& coat : coats) {
        if (outlined && coat.swells) coat.coverage = coat.coverage.Grown(style.swell * style.scale);
        shape.Add(coat.coverage, 0, 0);
    }
    if (outlined) {
        // The letters are swollen before they are gathered here, so the outline is measured from
        // their final edge.
        shape = shape.Grown(look.outlineWidth * style.scale);
        coats.insert(coats.begin(), {look.outlineColor, shape});
    }
    if (look.shadowColor.a > 0) {
        const auto pixels = [&](float offset) {
            // An offset that is not zero moves the shadow by at least one pixel: .3 at scale 1
            // rounds to 0, but gives 1.
            return offset == 0 ? 0
                               : int(std::copysign(std::max(1.f, std::round(std::abs(offset) * style.scale)), offset));
        };
        coats.insert(coats.begin(), {look.shadowColor, blank});
        // The shape has the outline in it by now, so the shadow falls from both. Rows count
        // downwards and offsets upwards, hence the minus.
        coats[0].coverage.Add(shape, pixels(look.shadowOffset.x), -pixels(look.shadowOffset.y));
    }
}

}  // namespace

float LinePicture::Style::Reach() const {
    return swell + std::max(look.outlineWidth, 0.f) +
           std::max(std::abs(look.shadowOffset.x), std::abs(look.shadowOffset.y));
}

LinePicture::LinePicture(const TextLayout::Line& line, Style style) {
    constexpr int SPARE = 3 + AtlasSlot::RIM;  // device pixels on each side, for rounding and for the rim
    const Vec2 before{style.size * BESIDE + style.Reach(), style.size * ABOVE + style.Reach()};
    const Vec2 after{line.width + before.x, style.size * BELOW + style.Reach()};
    const float longest = std::max(before.x + after.x, before.y + after.y);
    // Each pair of sides adds at most 2 pixels by rounding up and 2 * SPARE, so taking 4 * SPARE
    // off keeps the bitmap within a texture. Text of size 600 gets a scale of at most 512 / 600.
    style.scale = std::min({style.scale, LARGEST_EM / style.size, (Gpu::MaxTextureSize() - 4 * SPARE) / longest});
    const auto pixels = [&](float length) { return int(std::ceil(length * style.scale)) + SPARE; };
    const int originX = pixels(before.x), baseline = pixels(before.y);
    const int width = originX + pixels(after.x), height = baseline + pixels(after.y);

    std::vector<Coat> coats;
    for (const TextLayout::Run& run : line.runs) {
        const Color color = run.color.value_or(style.look.color);
        const bool swells = !run.face->Has(U'港');  // the close strokes of Japanese would run together
        auto coat = std::ranges::find_if(coats, [&](const Coat& c) { return c.color == color && c.swells == swells; });
        if (coat == coats.end()) coat = coats.insert(coat, {color, {width, height}, swells});
        const auto lettering = run.face->Draw(run.text, style.size * style.scale);
        // Both origins are taken off, so that runs of different typefaces start at their own x and
        // share one baseline.
        coat->coverage.Add(lettering.coverage, originX + std::lround(run.x * style.scale - lettering.originX),
                           baseline - lettering.baseline);
    }
    if (coats.empty()) return;
    AddEffects(coats, style);

    // One clear pixel within the slot keeps the edges smooth when the text is turned, and one more is the rim.
    const Box ink = InkOf(coats);
    if (ink.right == 0) return;
    const Box part{std::max(ink.left - 2, 0), std::max(ink.top - 2, 0), std::min(ink.right + 2, width),
                   std::min(ink.bottom + 2, height)};
    Bitmap bitmap(part.right - part.left, part.bottom - part.top);
    for (const Coat& coat : coats) PaintOver(bitmap, coat, part);

    // The slot is asked for without the rim, though the bitmap brings it along: one pixel on each
    // side.
    _texels = {bitmap.width - 2.f, bitmap.height - 2.f};
    _slot.emplace(_texels.x, _texels.y).Write(0, bitmap);
    // The corner at the lower left, inside the rim, with y upwards from the baseline: a baseline
    // at row 60 and a part that ends at 70 give -9.
    const Vec2 corner{float(part.left + 1 - originX), float(baseline - part.bottom + 1)};
    _area = {corner / style.scale, (corner + _texels) / style.scale};
}

Patch LinePicture::Pixels(float) { return _slot ? Patch{&_slot->GetTexture(), _slot->Area(), _texels} : Patch{}; }

bool LinePicture::IsLost() const { return _slot && _slot->GetTexture().IsLost(); }
