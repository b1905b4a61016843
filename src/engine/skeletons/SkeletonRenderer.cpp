/*
 * Draws the object's skeleton in the world. Bounds and Draw both go through PixelsToWorld, so the
 * box and the figure stay together.
 */
#include "engine/skeletons/SkeletonRenderer.h"

#include "engine/data/Class.h"
#include "engine/graphics/Painter.h"
#include "engine/skeletons/Skeleton.h"

template class Registered<SkeletonRenderer>;

void SkeletonRenderer::Describe(Class<SkeletonRenderer>& table) {
    table.Base<Drawable>();
    table.Field<&SkeletonRenderer::color>();
    table.Field<&SkeletonRenderer::darkColor>();
    table.Field<&SkeletonRenderer::darkness>();
}

Rect SkeletonRenderer::Bounds() const {
    const auto* skeleton = object->Get<Skeleton>();
    return PixelsToWorld().Bounds(skeleton ? skeleton->PixelBounds() : Rect{});
}

void SkeletonRenderer::Draw(Painter& painter) {
    if (const auto* skeleton = object->Get<Skeleton>())
        skeleton->Draw(painter, PixelsToWorld(), {.color = color, .darkening = darkColor.WithAlpha(darkness)});
}

float SkeletonRenderer::Depth() const { return Drawable::Depth() + shift.y; }

Affine SkeletonRenderer::PixelsToWorld() const {
    // Works from right to left: pixels shrink to units, the object places them, and the shift
    // comes last, so it follows the world's axes however the object is turned.
    return Affine::Of(shift, 0, {1, 1}) * object->WorldMatrix() * Affine::Of({}, 0, Vec2{1, 1} / PIXELS_PER_UNIT);
}
