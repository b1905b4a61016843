#pragma once

#include "engine/base/Math.h"

class Texture;

// Where the pixels of a picture lie on the graphics card.
struct Patch {
    Texture* texture = nullptr;  // none: there is nothing to draw
    Rect area{{0, 1}, {1, 0}};   // texture coordinates of the lower left and the upper right corner
    Vec2 texels;
    bool opaque = false;
};

// The pixels behind one or several sprites. It is asked only while the screen is open.
class Picture {
public:
    virtual ~Picture() = default;

    // `scale` is the device pixels that a reference pixel is about to cover.
    virtual Patch Pixels(float scale) = 0;
    virtual Patch Silhouette(float /*scale*/) { return {}; }  // its shape in white
};
