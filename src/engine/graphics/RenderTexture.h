#pragma once

#include "engine/graphics/Sprite.h"

class Texture;

// A sprite that a camera draws into. As a file, `NAME.texture.json` holds {"size": [1024, 768]}, and its path serves
// the camera and whatever shows the sprite. The size counts for every conversion; the pixels behind it are as fine as
// the screen's.
class RenderTexture : public Sprite {
public:
    static constexpr std::string_view ENDINGS[] = {".texture.json"};
    static Asset<RenderTexture> Load(AssetFile file);

    RenderTexture(int width, int height);

    Texture& Surface() const;  // for the drawing step
};
