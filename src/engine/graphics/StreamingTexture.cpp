#include "engine/graphics/StreamingTexture.h"

#include <cstring>
#include <utility>

#include "engine/graphics/Gpu.h"
#include "engine/graphics/Picture.h"

namespace {

// The latest pixels wait here until they are drawn, so that a run which skips drawing uploads nothing.
struct StreamedPicture final : Picture {
    StreamedPicture() { latest.pixels[0].a = 255; }

    Patch Pixels(float) override {
        if (!texture || !texture->Serves(latest.width, latest.height)) {
            texture = std::make_shared<Texture>(latest.width, latest.height, Texture::Use::Streaming);
            changed = true;
        }
        if (std::exchange(changed, false)) texture->Write(0, 0, latest);
        return {.texture = texture.get(), .texels = texture->Size(), .opaque = true};
    }

    Bitmap latest{1, 1};
    bool changed = false;
    std::shared_ptr<Texture> texture;
};

}  // namespace

StreamingTexture::StreamingTexture(int width, int height)
    : Sprite("", {float(width), float(height)}, std::make_shared<StreamedPicture>()) {}

void StreamingTexture::Update(const uint8_t* pixels, int width, int height, int pitch) {
    if (width <= 0 || height <= 0) return;
    auto& picture = static_cast<StreamedPicture&>(*_picture);
    if (picture.latest.width != width || picture.latest.height != height) picture.latest = Bitmap(width, height);
    for (int y = 0; y < height; ++y) {
        Pixel* row = picture.latest.Row(y);
        std::memcpy(static_cast<void*>(row), pixels + ptrdiff_t(y) * pitch, width * sizeof(Pixel));
        for (int x = 0; x < width; ++x) row[x].a = 255;
    }
    picture.changed = true;
}
