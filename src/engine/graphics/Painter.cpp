/*
 * Turns sprites, rectangles, polygons and lines into shapes in device pixels and hands them to a
 * batch. A sprite first gets a brush with pixels fit for its drawn size, is then snapped to whole
 * pixels where that is possible, and is cut into quads or wedges in local coordinates. All shapes
 * end in Add, which applies the transform, the clip, the colours and the blending. Begin sets the
 * transform and drops old clips; later calls depend on both.
 */
#include "engine/graphics/Painter.h"

#include "engine/graphics/Batch.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Polygon.h"
#include "engine/graphics/Sprite.h"

namespace {

constexpr Rect WHOLE{{0, 0}, {1, 1}};
// Half a step of an alpha of 8 bits: anything less rounds to nothing.
constexpr float INVISIBLE = .5f / 255;
constexpr float WORTH_REPLACING = 200 * 200;  // device pixels; blending fewer costs less than another call
constexpr int MOST_TILES = 256;               // along an axis; more are drawn larger

// A stretch along one axis, and the fractions of the picture that it shows.
struct Cut {
    float from, to, sourceFrom, sourceTo;
};

// The two borders of a picture along one axis.
struct Ends {
    float length[2], source[2];
};

Rect Rounded(Rect area) {
    return {{std::round(area.min.x), std::round(area.min.y)}, {std::round(area.max.x), std::round(area.max.y)}};
}

// Whole pixels; where that is about one for each texel, exactly one.
float CrispLength(float pixels, float texels) { return std::abs(pixels - texels) < 1 ? texels : std::round(pixels); }

// Gives the first border, the tiles of the middle and the last border, in this order, also where
// some have no length. Each cut starts where the one before it ends, so no gaps can open.
std::vector<Cut> CutsAlong(float from, float to, Ends ends, float tile) {
    // Where the borders do not fit, the first one wins and the middle vanishes: borders of 6 and 6
    // within 0 to 10 both end up at 6.
    const float innerFrom = std::min(from + ends.length[0], to), innerTo = std::max(to - ends.length[1], innerFrom);
    const float sourceFrom = ends.source[0], sourceTo = 1 - ends.source[1];
    const float inner = innerTo - innerFrom;
    // Without a tile length the middle is a single stretched cut. A tile of 2 in a middle of 1000
    // grows to about 3.9, which keeps the number of quads bounded.
    tile = tile > 0 ? std::max(tile, inner / MOST_TILES) : inner;

    std::vector<Cut> cuts{{from, innerFrom, 0, sourceFrom}};
    // The small allowance stops rounding errors from adding a sliver: 3.0004 tiles count as 3, but
    // 2.5 as 3 with the last one cut.
    const int count = inner > 0 ? std::max(1.f, std::ceil(inner / tile - 1e-3f)) : 0;
    for (int i = 0; i < count; ++i) {
        const float start = cuts.back().to, end = i + 1 < count ? start + tile : innerTo;
        // A tile that is cut short shows just as much of its source: with tiles of 10 in a middle
        // of 25, the last shows the first half.
        cuts.push_back({start, end, sourceFrom, Lerp(sourceFrom, sourceTo, Clamp01((end - start) / tile))});
    }
    cuts.push_back({innerTo, to, sourceTo, 1});
    return cuts;
}

// A radial fill within the unit square. Angles are degrees counter-clockwise from the right.
struct Sweep {
    FillMethod method;
    FillOrigin origin;
    Vec2 pivot;
    float from, span;
    Vec2 reach{1, 1};  // makes the quarters that it sweeps square
};

// Bottom is 0 and top is 1. The first row of each method also serves for origins that the method
// does not have.
constexpr Sweep SWEEPS[] = {
    {FillMethod::Radial90, FillOrigin::BottomLeft, {0, 0}, 0, 90},
    {FillMethod::Radial90, FillOrigin::BottomRight, {1, 0}, 90, 90},
    {FillMethod::Radial90, FillOrigin::TopRight, {1, 1}, 180, 90},
    {FillMethod::Radial90, FillOrigin::TopLeft, {0, 1}, 270, 90},
    {FillMethod::Radial180, FillOrigin::Bottom, {.5f, 0}, 0, 180, {.5f, 1}},
    {FillMethod::Radial180, FillOrigin::Right, {1, .5f}, 90, 180, {1, .5f}},
    {FillMethod::Radial180, FillOrigin::Top, {.5f, 1}, 180, 180, {.5f, 1}},
    {FillMethod::Radial180, FillOrigin::Left, {0, .5f}, 270, 180, {1, .5f}},
    {FillMethod::Radial360, FillOrigin::Bottom, {.5f, .5f}, 270, 360},
    {FillMethod::Radial360, FillOrigin::Right, {.5f, .5f}, 0, 360},
    {FillMethod::Radial360, FillOrigin::Top, {.5f, .5f}, 90, 360},
    {FillMethod::Radial360, FillOrigin::Left, {.5f, .5f}, 180, 360},
};

// Takes the row with the same origin, else the first of the method. It must be a radial method, as
// no row is found for the straight ones.
const Sweep& SweepFor(Fill fill) {
    const Sweep* found = nullptr;
    for (const Sweep& sweep : SWEEPS)
        if (sweep.method == fill.method && (!found || sweep.origin == fill.origin)) found = &sweep;
    return *found;
}

}  // namespace

Rect Fill::StraightPart() const {
    // The axis is 0 for x and 1 for y. A quarter filled from the right gives .75 to 1; every
    // origin but the far one fills from 0.
    const int axis = method == FillMethod::Vertical;
    Rect part = WHOLE;
    if (origin == (axis ? FillOrigin::Top : FillOrigin::Right)) {
        part.min[axis] = 1 - amount;
    } else {
        part.max[axis] = amount;
    }
    return part;
}

// A paint with the pixels that it applies to; without a texture, plain colour.
struct Painter::Brush {
    Paint paint;
    // Plain colour counts as opaque, so that large solid rectangles can replace what is below
    // them.
    Patch pixels{.opaque = true};
    Patch silhouette;
};

Painter::Painter(Batch& batch, Rect view, const Camera* camera)
    : _batch(batch), _camera(camera), _clips{{{}, batch.Size()}} {
    // Device pixels for each world unit; the view must have a width and a height. A view of 19.2
    // units from -9.6 on 1920 pixels has a scale of 100, and x = 0 lands on pixel 960.
    const Vec2 scale{batch.Size().x / view.Width(), batch.Size().y / view.Height()};
    _toDevice = _worldToDevice = {{scale.x, 0}, {0, scale.y}, -view.min * scale};
}

void Painter::Begin(const Affine& toWorld) {
    // The first clip is the whole batch and stays; clips that were not popped are dropped.
    _clips.resize(1);
    SetTransform(toWorld);
}

void Painter::SetTransform(const Affine& toWorld) { _toDevice = _worldToDevice * toWorld; }

// The lengths of the transformed axes, so a rotation or a mirrored axis does not change them.
Vec2 Painter::AxisScales() const {
    return {std::sqrt(Dot(_toDevice.xAxis, _toDevice.xAxis)), std::sqrt(Dot(_toDevice.yAxis, _toDevice.yAxis))};
}

float Painter::PixelsPerUnit() const { return std::max(AxisScales().x, AxisScales().y); }

bool Painter::Sees(Rect area) const {
    // Tested on the bounds in device pixels, so a rotated area may pass though its corners alone
    // are near. Infinite or undefined sizes do not pass.
    const Rect device = _toDevice.Bounds(area);
    return !area.IsEmpty() && std::isfinite(device.Width() + device.Height()) && device.Overlaps(_clips.back());
}

void Painter::PushClip(Rect area) {
    // Clips are kept in device pixels, so a later transform does not move them, and each can only
    // narrow the one below it. An empty area is pushed too, so that pushes and pops still match. A
    // rotated area clips to its bounds.
    _clips.push_back(area.IsEmpty() ? Rect{} : Rounded(_toDevice.Bounds(area)).Intersection(_clips.back()));
}

void Painter::PopClip() {
    // The clip of the whole batch remains, as other methods read the last one without asking.
    if (_clips.size() > 1) _clips.pop_back();
}

void Painter::Draw(const Sprite& sprite, Rect area, const Paint& paint) { DrawFilled(sprite, area, {}, paint); }

void Painter::DrawSliced(const Sprite& sprite, Rect area, const Paint& paint, Slicing slicing) {
    if (sprite.border == Margins{}) return Draw(sprite, area, paint);
    DrawBordered(sprite, area, paint, slicing, Middle::Stretched);
}

void Painter::DrawTiled(const Sprite& sprite, Rect area, const Paint& paint, Slicing slicing) {
    DrawBordered(sprite, area, paint, slicing, Middle::Tiled);
}

void Painter::DrawFilled(const Sprite& sprite, Rect area, Fill fill, const Paint& paint) {
    fill.amount = Clamp01(fill.amount);
    // Comes before the brush, since asking for one can start and upload a version of the picture.
    if (fill.amount == 0 || !Sees(area)) return;
    const auto brush = BrushFor(sprite, area.Size(), paint);
    if (!brush) return;
    // Needs the brush's texel size, and comes before the filling so that a growing bar does not
    // shift the picture.
    if (Snaps(paint)) area = Snapped(area, brush->pixels.texels);

    if (fill.amount == 1) return AddQuad(*brush, area, WHOLE);
    if (fill.method != FillMethod::Horizontal && fill.method != FillMethod::Vertical)
        return DrawSector(*brush, area, fill);
    const Rect part = fill.StraightPart();
    // The same part cuts the area and the source, so the picture is uncovered and not squeezed.
    AddQuad(*brush, {area.At(part.min), area.At(part.max)}, part);
}

void Painter::DrawRectangle(Rect area, const Paint& paint) {
    if (paint.color.a < INVISIBLE || !Sees(area)) return;
    // A texel size of 1 turns anything thinner than two pixels into exactly one, so that a line of
    // .3 pixels does not vanish.
    AddQuad({paint}, Snaps(paint) ? Snapped(area, {1, 1}) : area, WHOLE);
}

void Painter::DrawPolygon(std::span<const Vec2> convex, const Paint& paint) {
    if (paint.color.a < INVISIBLE) return;
    // A fan around the first corner, which needs a convex shape. Fewer than three corners draw
    // nothing.
    for (size_t i = 2; i < convex.size(); ++i) Add({paint}, {{convex[0]}, {convex[i - 1]}, {convex[i]}});
}

void Painter::DrawLine(Vec2 from, Vec2 to, float width, const Paint& paint) {
    const Vec2 along = (to - from).Normalized();
    const Vec2 side = Vec2{-along.y, along.x} * (width / 2);
    const Vec2 corners[] = {from - side, to - side, to + side, from + side};
    DrawPolygon(corners, paint);
}

std::optional<Painter::Brush> Painter::BrushFor(const Sprite& sprite, Vec2 drawnSize, const Paint& paint) const {
    if (paint.color.a < INVISIBLE || sprite._size.x <= 0 || sprite._size.y <= 0) return {};
    const Vec2 pixels = drawnSize * AxisScales();
    // The larger ratio decides, so that neither axis lacks pixels: 100 x 50 drawn on 200 x 150
    // pixels asks for 3.
    const float scale = std::max(pixels.x / sprite._size.x, pixels.y / sprite._size.y);
    Brush brush{paint, sprite._picture->Pixels(scale)};
    // The picture is fully transparent or not ready yet, so nothing is drawn for now.
    if (!brush.pixels.texture) return {};
    // Darkening towards black just scales the colours down, which Add does without a silhouette.
    if (paint.darkening.a > 0 && paint.darkening.WithAlpha(1) != Color::BLACK)
        brush.silhouette = sprite._picture->Silhouette(scale);
    return brush;
}

bool Painter::Snaps(const Paint& paint) const {
    // Whole pixels make sense just for upright axes; with any visible rotation or slant, edges
    // would jump. The tolerance is relative, so it holds at every scale.
    return paint.snap && std::abs(_toDevice.xAxis.y) <= 1e-5f * std::abs(_toDevice.xAxis.x) &&
           std::abs(_toDevice.yAxis.x) <= 1e-5f * std::abs(_toDevice.yAxis.y);
}

Rect Painter::Snapped(Rect area, Vec2 texels) const {
    const Rect exact = _toDevice.Bounds(area);
    Rect snapped = Rounded(exact);
    for (const int axis : {0, 1}) {
        const float length = std::round(texels[axis]);
        // When the size is within a pixel of the texture's, each texel gets exactly one pixel.
        // Otherwise the rounded edges stay.
        if (std::abs(exact.Size()[axis] - length) >= 1) continue;
        // For 32 texels, 10.3 to 42.1 has its centre at 26.2 and becomes 10 to 42. The .49 keeps a
        // start near 10.5 at 10, where plain rounding would flip with tiny errors.
        snapped.min[axis] = std::floor(exact.Center()[axis] - length / 2 + .49f);  // centring lands on halves
        snapped.max[axis] = snapped.min[axis] + length;
    }
    // Back to local units, as Add applies the transform again.
    return _toDevice.Inverse().Bounds(snapped);
}

void Painter::DrawBordered(const Sprite& sprite, Rect area, const Paint& paint, Slicing slicing, Middle middle) {
    if (!Sees(area)) return;
    const Vec2 borders = sprite.border.Total();
    // Borders of 20 and 20 in an area of 30 get a unit of .75 instead of 1, on both axes, so
    // corners keep their shape.
    float unit = slicing.unitsPerPixel;  // less where the borders would overlap
    for (const int axis : {0, 1})
        if (borders[axis] > 0) unit = std::min(unit, area.Size()[axis] / borders[axis]);
    // The scale follows the borders and not the whole area, as a stretched middle needs no finer
    // pixels.
    const auto brush = BrushFor(sprite, sprite._size * unit, paint);
    if (!brush) return;
    const bool snaps = Snaps(paint);
    if (snaps) area = Snapped(area, brush->pixels.texels);

    const auto cutsAlong = [&](int axis, float first, float last) {
        const float size = sprite._size[axis], texels = brush->pixels.texels[axis], scale = AxisScales()[axis];
        Ends ends{{first * unit, last * unit}, {first / size, last / size}};
        float tile = middle == Middle::Tiled ? (size - first - last) * unit : 0;
        if (snaps) {
            for (const int end : {0, 1}) {
                // Puts the cut between two texels, and the border on whole pixels. A border of 9
                // in a sprite of 64 with 32 texels is 4.5 texels, which become 5; if it covers 4.5
                // pixels, it gets 5 as well.
                const float endTexels = std::round(ends.source[end] * texels);
                ends.source[end] = endTexels / texels;
                ends.length[end] = CrispLength(ends.length[end] * scale, endTexels) / scale;
            }
            // Uses the rounded ends from above, so that a tile matches the texels left between
            // them.
            if (tile > 0) tile = CrispLength(tile * scale, (1 - ends.source[0] - ends.source[1]) * texels) / scale;
        }
        return CutsAlong(area.min[axis], area.max[axis], ends, tile);
    };
    const auto columns = cutsAlong(0, sprite.border.left, sprite.border.right);
    const auto rows = cutsAlong(1, sprite.border.bottom, sprite.border.top);
    // Compares addresses, so the cut has to be an element of the list itself and not a copy.
    const auto isInner = [](const Cut& cut, const auto& cuts) { return &cut != &cuts.front() && &cut != &cuts.back(); };

    for (const Cut& row : rows) {
        for (const Cut& column : columns) {
            if (!slicing.fillCenter && isInner(row, rows) && isInner(column, columns)) continue;
            AddQuad(*brush, {{column.from, row.from}, {column.to, row.to}},
                    {{column.sourceFrom, row.sourceFrom}, {column.sourceTo, row.sourceTo}});
        }
    }
}

void Painter::DrawSector(const Brush& brush, Rect area, Fill fill) {
    const Sweep& sweep = SweepFor(fill);
    const float turn = fill.clockwise ? -1 : 1;
    // A clockwise fill starts at the other end and turns back: a third of a quarter from 0 to 90
    // degrees covers 90 down to 60.
    const float start = fill.clockwise ? sweep.from + sweep.span : sweep.from;
    const float swept = sweep.span * fill.amount;
    const auto rayAt = [&](float degrees) {
        const float angle = (start + turn * degrees) * RADIANS_PER_DEGREE;
        return Vec2{std::cos(angle), std::sin(angle)} * sweep.reach * 3;  // so that a wedge reaches past the corners
    };
    const auto addWithinPicture = [&](Polygon shape) {
        shape.ClipTo(WHOLE);
        // Within the unit square a position is also its place in the picture, so it is kept as the
        // source before it is mapped to the area.
        for (Polygon::Corner& corner : shape) corner.at = area.At(corner.source = corner.at);
        Add(brush, shape);
    };

    const Vec2 pivot = sweep.pivot;
    // A triangle cannot span 180 degrees, so the sweep is made of wedges of up to 90: 200 degrees
    // give 90, 90 and 20.
    for (float done = 0; done < swept; done += 90)
        addWithinPicture({{pivot}, {pivot + rayAt(done)}, {pivot + rayAt(std::min(done + 90, swept))}});

    // The slanted edge fades out over one device pixel.
    const Vec2 edge = rayAt(swept), pixels = area.Size() * AxisScales();
    // The direction is taken in pixels, as a right angle in the unit square is none in an oblong
    // area. Dividing by the pixels turns one device pixel back into fractions, and turn points it
    // away from the filled side.
    const Vec2 along = (edge * pixels).Normalized();
    const Vec2 out = Vec2{-along.y / pixels.x, along.x / pixels.y} * turn;
    addWithinPicture({{pivot}, {pivot + edge}, {pivot + edge + out, {}, 0}, {pivot + out, {}, 0}});
}

void Painter::AddQuad(const Brush& brush, Rect area, Rect source) {
    // Borders of no length and tiles without room come here as empty quads.
    if (area.IsEmpty()) return;
    Add(brush, {{area.min, source.min},
                {{area.max.x, area.min.y}, {source.max.x, source.min.y}},
                {area.max, source.max},
                {{area.min.x, area.max.y}, {source.min.x, source.max.y}}});
}

void Painter::Add(const Brush& brush, Polygon shape) {
    // Replacing skips the blending, so it is right only if no pixel lets anything through: one
    // corner with less alpha, as at the soft edge of a sector, rules it out.
    bool solid = brush.pixels.opaque && brush.paint.color.a >= 1 && !brush.paint.additive;
    for (Polygon::Corner& corner : shape) {
        corner.at = _toDevice * corner.at;
        solid &= corner.alpha == 1;
    }
    const Rect bounds = shape.Bounds(), shown = bounds.Intersection(_clips.back());
    if (shown.IsEmpty()) return;
    // Shapes wholly inside the clip keep their corners and save this step.
    if (shown != bounds) shape.ClipTo(_clips.back());

    const Paint& paint = brush.paint;
    const float darkness = Clamp01(paint.darkening.a);
    // The result is a mix: with a darkening alpha of .25, three quarters of the paint's colour and
    // one quarter of the darkening colour. The alpha stays that of the paint.
    const Color dark = (paint.darkening * darkness).WithAlpha(paint.color.a);
    const Color color = (paint.color * (1 - darkness)).WithAlpha(paint.color.a);
    const Batch::Blend blend = paint.additive                                               ? Batch::Blend::Add
                               : solid && shown.Width() * shown.Height() >= WORTH_REPLACING ? Batch::Blend::Replace
                                                                                            : Batch::Blend::Over;
    // Plain colour has no silhouette, so both shares are summed here, with the alpha counted once.
    _batch.Add(shape, brush.pixels, brush.pixels.texture ? color : color + dark.WithAlpha(0), blend);
    // Adds the darkening colour on top, in the shape of the picture, and so has to follow the
    // picture itself.
    if (brush.silhouette.texture) _batch.Add(shape, brush.silhouette, dark, Batch::Blend::Add);
}
