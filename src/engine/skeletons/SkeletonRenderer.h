#pragma once

#include "engine/graphics/Drawable.h"

// Shows the `Skeleton` of its object in the world, with the rig's origin at the object.
class SkeletonRenderer : public Drawable {
public:
    Rect Bounds() const override;
    void Draw(Painter& painter) override;
    float Depth() const override;

    Color color;
    Color darkColor = Color::BLACK;
    float darkness = 0;  // how far the figure goes towards `darkColor`, from 0 to 1

    Vec2 shift;  // in the world, from the object to where the figure is drawn; what is lower is also nearer

    static void Describe(Class<SkeletonRenderer>& table);

private:
    Affine PixelsToWorld() const;
};
