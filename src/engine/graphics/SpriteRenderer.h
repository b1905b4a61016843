#pragma once

#include "engine/graphics/Drawable.h"
#include "engine/graphics/Sprite.h"

// Shows a sprite in the world, with its pivot at the object.
class SpriteRenderer : public Drawable {
public:
    enum class Mode { Simple, Sliced, Tiled };

    Rect Bounds() const override;
    void Draw(Painter& painter) override;

    Asset<Sprite> sprite;
    Color color;  // files and clips may also name its "alpha" alone
    bool flipX = false, flipY = false;
    Color darkColor = Color::BLACK;
    float darkness = 0;  // how far the picture goes towards `darkColor`, from 0 to 1
    bool additive = false;
    Mode mode = Mode::Simple;
    Vec2 size{1, 1};  // in units, when sliced or tiled

    static void Describe(Class<SpriteRenderer>& table);

private:
    Affine Flip() const;
    Rect Area() const;  // before it is flipped
};
