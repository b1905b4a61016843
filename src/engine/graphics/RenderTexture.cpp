#include "engine/graphics/RenderTexture.h"

#include "engine/data/Class.h"
#include "engine/graphics/Gpu.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Screen.h"

namespace {

struct TextureFile {
    Vec2 size{1024, 768};

    static void Describe(Class<TextureFile>& table) { table.Field<&TextureFile::size>(); }
};

struct TargetPicture final : Picture {
    Patch Pixels(float) override {
        if (!texture || texture->IsLost()) return {};
        return {.texture = texture.get(), .texels = texture->Size()};
    }

    std::shared_ptr<Texture> texture;  // none until a camera draws
};

}  // namespace

Asset<RenderTexture> RenderTexture::Load(AssetFile file) {
    const std::string name = file.Name();
    const auto record = LoadRecord<TextureFile>(std::move(file));
    if (!record) return nullptr;
    auto texture = std::make_shared<RenderTexture>(record->size.x, record->size.y);
    texture->name = name;
    return texture;
}

RenderTexture::RenderTexture(int width, int height)
    : Sprite("", {float(std::max(width, 1)), float(std::max(height, 1))}, std::make_shared<TargetPicture>()) {}

Texture& RenderTexture::Surface() const {
    const auto pixelsFor = [](float side) {
        return std::clamp<long>(std::lround(side * Screen::SettledDensity()), 1, Gpu::MaxTextureSize());
    };
    const int width = pixelsFor(_size.x), height = pixelsFor(_size.y);
    auto& texture = static_cast<TargetPicture&>(*_picture).texture;
    if (!texture || !texture->Serves(width, height))
        texture = std::make_shared<Texture>(width, height, Texture::Use::Target);
    return *texture;
}
