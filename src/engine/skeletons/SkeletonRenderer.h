#pragma once

#include "engine/graphics/Drawable.h"

// Shows the `Skeleton` of its object in the world, with the rig's origin at the object.
class SkeletonRenderer : public Drawable {
public:
    Rect Bounds() const override;
    void Draw(Painter& painter) override;

    Color color;
    Color darkColor = Color::BLACK;
    float darkness = 0;  // how far the figure goes towards `darkColor`, from 0 to 1

    static void Describe(Class<SkeletonRenderer>& table);

private:
    Affine PixelsToWorld() const;
};
