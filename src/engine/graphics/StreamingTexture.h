#pragma once

#include <cstdint>

#include "engine/graphics/Sprite.h"

// An opaque sprite whose pixels are replaced again and again, as by a video. It is black until the first ones come.
class StreamingTexture : public Sprite {
public:
    StreamingTexture(int width, int height);

    // Four bytes a pixel (red, green, blue, unused), rows from the top and `pitch` bytes apart. They are copied.
    // They may be of any size, and are stretched over the sprite.
    void Update(const uint8_t* pixels, int width, int height, int pitch);
};
