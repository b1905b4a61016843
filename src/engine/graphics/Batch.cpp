/*
 * Gathers polygons as triangles in draw calls, one for each run that shares a texture and a blend
 * mode, and hands them to SDL in order. Add converts colours and coordinates and asks CallFor for
 * a call, which may be an earlier one if nothing drawn after it lies in the way. A coarse grid of
 * bits in each call answers that question. Submit draws the result without changing it, and
 * Fingerprint lets a caller find out whether two batches are alike.
 */
#include "engine/graphics/Batch.h"

#include <SDL.h>

#include "engine/base/Log.h"
#include "engine/graphics/Gpu.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Polygon.h"
#include "engine/graphics/Screen.h"

// Submit casts the vertices to SDL_Vertex, so the fields must keep SDL's order and types as well
// as its size.
static_assert(sizeof(Batch::Vertex) == sizeof(SDL_Vertex));

namespace {

// Where blending expects premultiplied colours, red at alpha .5 becomes 128, 0, 0, 128. Alpha is
// set again afterwards, so that it is not multiplied by itself.
Pixel ToPixel(Color color) {
    if (!Gpu::BlendsPremultiplied()) return Pixel::Of(color);
    return Pixel::Of((color * Clamp01(color.a)).WithAlpha(color.a));
}

// The software renderer fills triangles by sums in 32 bits, which overflow where a large one shows a large texture: it
// would get another part of the picture, or what lies beyond.
bool IsTooLargeForSoftware(const Polygon& shape, const Patch& patch) {
    // For a texture whose longer side is 1024 this allows bounds of 512 x 512; anything larger is
    // split by Add.
    constexpr float LARGEST_SUM = 1 << 28;
    if (Gpu::BlendsPremultiplied() || !patch.texture) return false;
    const Vec2 size = shape.Bounds().Size();
    return size.x * size.y * std::max(patch.texture->width, patch.texture->height) > LARGEST_SUM;
}

// Cuts across the longer side at a rounded coordinate, so both halves meet on a whole pixel.
// Bounds from 0 to 301 are cut at 151.
std::array<Polygon, 2> Halved(const Polygon& shape) {
    Rect lower = shape.Bounds(), upper = lower;
    const int axis = lower.Height() > lower.Width();
    lower.max[axis] = upper.min[axis] = std::round(lower.Center()[axis]);
    std::array halves{shape, shape};
    halves[0].ClipTo(lower);
    halves[1].ClipTo(upper);
    return halves;
}

SDL_BlendMode ModeFor(Batch::Blend blend) {
    if (blend == Batch::Blend::Replace) return SDL_BLENDMODE_NONE;
    if (!Gpu::BlendsPremultiplied()) return blend == Batch::Blend::Add ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND;
    // The source counts in full because its alpha is already multiplied in. Add turns its own mode
    // into Over before it gets here in this case.
    return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                      SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

}  // namespace

// Those that an area touches, or the nearest ones when it lies outside.
struct Batch::Call::Cells {
    Cells(Rect area, Vec2 size) : lowest(Index(area.min.y, size.y, ROWS)), highest(Index(area.max.y, size.y, ROWS)) {
        const int left = Index(area.min.x, size.x, COLUMNS), right = std::max(left, Index(area.max.x, size.x, COLUMNS));
        // Sets the bits from left to right inclusive: for 2 to 4, all ones shifted down by 61
        // leave three bits, which move up to 11100 in binary. Keeping right at or above left keeps
        // the shift within 0 to 63.
        columns = (~uint64_t{0} >> (COLUMNS - 1 - (right - left))) << left;
    }

    // Of 64 columns over a length of 1920, 960 falls into column 32. The far edge itself would
    // give 64 and is held at 63.
    static int Index(float at, float length, int count) {
        return int(std::min(std::max(0.f, at / length * count), count - 1.f));  // in this order, no number is 0
    }

    int lowest, highest;
    uint64_t columns;
};

// Works on bounding boxes widened to whole cells, so it may report a touch where there is none.
// That costs an extra call but cannot spoil the drawing order.
bool Batch::Call::Touches(const Cells& cells) const {
    for (int row = cells.lowest; row <= cells.highest; ++row)
        if (_covered[row] & cells.columns) return true;
    return false;
}

void Batch::Call::Cover(const Cells& cells) {
    for (int row = cells.lowest; row <= cells.highest; ++row) _covered[row] |= cells.columns;
}

Batch::Batch(Texture* target) : _target(target), _size(target ? target->Size() : Screen::Size()) {}

void Batch::Clear(Color background) {
    _background = background;
    _calls.clear();
}

void Batch::Add(const Polygon& shape, const Patch& patch, Color color, Blend blend) {
    // A texture cannot be read while it is being drawn to, and clipping in Halved can leave fewer
    // than three corners.
    if (shape.count < 3 || (patch.texture && patch.texture == _target)) return;
    if (IsTooLargeForSoftware(shape, patch)) {
        // Each half comes back through the same test and is halved again until it is small enough.
        for (const Polygon& half : Halved(shape)) Add(half, patch, color, blend);
        return;
    }

    // A premultiplied colour without alpha adds its light, so glows need no call of their own.
    const bool glows = blend == Blend::Add && Gpu::BlendsPremultiplied();
    if (glows) blend = Blend::Over;

    Call& call = CallFor(patch.texture, blend, shape.Bounds());
    // The call may already hold other shapes, so the indices of this one start behind their
    // vertices.
    const int first = call.vertices.size();
    const Pixel full = ToPixel(color);
    for (const Polygon::Corner& corner : shape) {
        Pixel tint = corner.alpha == 1 ? full : ToPixel(color.WithAlpha(color.a * corner.alpha));
        // With alpha 0 the blend keeps all of what lies beneath and adds the colour. This must
        // follow ToPixel, which still needs the real alpha.
        if (glows) tint.a = 0;
        // One coordinate beyond the texture, if only by rounding, would drop the whole call.
        const Vec2 source = patch.area.At(corner.source);
        call.vertices.push_back({{corner.at.x, _size.y - corner.at.y}, tint, {Clamp01(source.x), Clamp01(source.y)}});
    }
    // A fan around corner 0, which fits convex shapes: four corners give the triangles 0 1 2 and 0
    // 2 3.
    for (int i = 2; i < shape.count; ++i)
        for (const int corner : {0, i - 1, i}) call.indices.push_back(first + corner);
}

// Walks back from the newest call to one of the same texture and mode, and gives up at the first
// other call that the area touches. After calls A and B, a shape for A joins A if it is clear of
// B; otherwise it would slip beneath B, so it starts a third call.
Batch::Call& Batch::CallFor(Texture* texture, Blend blend, Rect area) {
    const Call::Cells cells(area, _size);
    auto call = _calls.rbegin();
    while (call != _calls.rend() && (call->texture.get() != texture || call->blend != blend))
        call = call->Touches(cells) ? _calls.rend() : call + 1;
    if (call == _calls.rend()) {
        Call& added = _calls.emplace_back();
        // Shares ownership, so the texture lives at least as long as the batch that draws it.
        added.texture = texture ? texture->shared_from_this() : nullptr;
        added.blend = blend;
        call = _calls.rbegin();
    }
    call->Cover(cells);
    return *call;
}

// Depends on the order of the calls. Textures count by address, not by content, so the caller must
// account for changed pixels itself.
size_t Batch::Fingerprint() const {
    size_t print = 0;
    const auto mix = [&](const void* bytes, size_t size) {
        print = print * 31 + std::hash<std::string_view>()({static_cast<const char*>(bytes), size});
    };
    mix(&_target, sizeof _target);
    mix(&_size, sizeof _size);
    if (_background) mix(&*_background, sizeof *_background);
    for (const Call& call : _calls) {
        const void* const texture = call.texture.get();
        mix(&texture, sizeof texture);
        mix(&call.blend, sizeof call.blend);
        mix(call.vertices.data(), call.vertices.size() * sizeof(Vertex));
        mix(call.indices.data(), call.indices.size() * sizeof(int));
    }
    return print;
}

void Batch::Submit() const {
    SDL_Renderer* renderer = Gpu::Renderer();
    SDL_SetRenderTarget(renderer, _target ? _target->Handle() : nullptr);
    if (!_target) {  // the bars beside it take the colour of the background
        const SDL_Rect picture{int(Screen::Margin().x), int(Screen::Margin().y), int(_size.x), int(_size.y)};
        SDL_RenderSetViewport(renderer, &picture);
    }
    // Without a background the target keeps its content. SDL_RenderClear ignores the viewport and
    // fills the whole target.
    if (_background) {
        const Pixel color = ToPixel(*_background);
        SDL_SetRenderDrawColor(renderer, color.r, color.g, color.b, color.a);
        SDL_RenderClear(renderer);
    }
    for (const Call& call : _calls) {
        SDL_Texture* texture = call.texture ? call.texture->Handle() : nullptr;
        // The mode is a state of the texture, and one texture may occur in calls of different
        // modes, so it is set anew for each.
        texture ? SDL_SetTextureBlendMode(texture, ModeFor(call.blend))
                : SDL_SetRenderDrawBlendMode(renderer, ModeFor(call.blend));
        if (SDL_RenderGeometry(renderer, texture, reinterpret_cast<const SDL_Vertex*>(call.vertices.data()),
                               call.vertices.size(), call.indices.data(), call.indices.size()) != 0)
            Log::Error("Drawing failed: ", SDL_GetError());
    }
}
