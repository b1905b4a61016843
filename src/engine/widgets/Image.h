#pragma once

#include "engine/graphics/Painter.h"
#include "engine/graphics/Rest.h"
#include "engine/graphics/Sprite.h"
#include "engine/widgets/Graphic.h"

enum class ImageType { Simple, Sliced, Tiled, Filled };

// For a picture whose shape is not the rectangle's: distorted, shown whole, or cut so that it covers the rectangle.
enum class ImageFit { Stretch, KeepAspect, Cover };

// A sprite in a rectangle, or without one a plain colour. An object that was given no size takes the sprite's.
class Image : public Graphic {
public:
    Sprite* ShownSprite() const { return overrideSprite ? overrideSprite.get() : sprite.get(); }
    void SetNativeSize();
    float PreferredSize(int axis) override;

    Asset<Sprite> sprite;
    Asset<Sprite> overrideSprite;        // shown in its place while it is set
    ImageType type = ImageType::Sliced;  // which for a sprite without a border is the same as simple
    ImageFit fit = ImageFit::Stretch;
    bool additive = false;
    bool fillCenter = true;
    float borderScale = 1;  // of the border and the tiles

    FillMethod fillMethod = FillMethod::Horizontal;
    FillOrigin fillOrigin = FillOrigin::Left;
    bool clockwise = true;
    float fillAmount = 1;

    static void Describe(Class<Image>& table);

protected:
    void OnCreated() override;
    void Draw(Painter& painter, Color shade) override;

private:
    Rect AreaFor(const Sprite& shown) const;
    void DrawSprite(Painter& painter, const Sprite& shown, const Paint& paint) const;
    void DrawFilled(Painter& painter, const Sprite& shown, const Paint& paint) const;
    Rect FilledPart(Rect area) const;

    Rest _rest;
};
