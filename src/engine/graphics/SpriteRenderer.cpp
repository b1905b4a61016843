#include "engine/graphics/SpriteRenderer.h"

#include "engine/data/Class.h"
#include "engine/graphics/Painter.h"
#include "engine/scene/Object.h"

template class Registered<SpriteRenderer>;

void SpriteRenderer::Describe(Class<SpriteRenderer>& table) {
    table.Base<Drawable>();
    table.Field<&SpriteRenderer::sprite>();
    table.Field<&SpriteRenderer::color>();
    table.Field("alpha", [](SpriteRenderer& renderer) -> float& { return renderer.color.a; });
    table.Field<&SpriteRenderer::flipX>();
    table.Field<&SpriteRenderer::flipY>();
    table.Field<&SpriteRenderer::darkColor>();
    table.Field<&SpriteRenderer::darkness>();
    table.Field<&SpriteRenderer::additive>();
    table.Field<&SpriteRenderer::mode>();
    table.Field<&SpriteRenderer::size>();
}

Affine SpriteRenderer::Flip() const { return {{flipX ? -1.f : 1, 0}, {0, flipY ? -1.f : 1}}; }

Rect SpriteRenderer::Area() const {
    if (!sprite) return {};
    return mode == Mode::Simple ? sprite->Bounds() : Rect{-size * sprite->pivot, size - size * sprite->pivot};
}

Rect SpriteRenderer::Bounds() const { return (object->WorldMatrix() * Flip()).Bounds(Area()); }

void SpriteRenderer::Draw(Painter& painter) {
    if (!sprite) return;
    painter.SetTransform(object->WorldMatrix() * Flip());
    const Paint paint{.color = color, .darkening = darkColor.WithAlpha(darkness), .additive = additive};
    const Slicing slicing{.unitsPerPixel = 1 / sprite->pixelsPerUnit};
    switch (mode) {
        case Mode::Simple:
            return painter.Draw(*sprite, Area(), paint);
        case Mode::Sliced:
            return painter.DrawSliced(*sprite, Area(), paint, slicing);
        case Mode::Tiled:
            return painter.DrawTiled(*sprite, Area(), paint, slicing);
    }
}
