#include "engine/widgets/TextureImage.h"

#include "engine/data/Class.h"
#include "engine/graphics/Painter.h"
#include "engine/widgets/Canvas.h"

template class Registered<TextureImage>;

namespace {

Roster<TextureImage> images;

// From one upright rectangle onto another.
Affine Mapping(Rect from, Rect to) {
    if (from.IsEmpty()) return {};
    const Vec2 scale{to.Width() / from.Width(), to.Height() / from.Height()};
    return {{scale.x, 0}, {0, scale.y}, to.min - from.min * scale};
}

bool IsOnScreen(const Object& object) {
    const Canvas* const canvas = Canvas::Of(object);
    if (!canvas || !canvas->IsShown()) return false;
    const Camera* const camera = canvas->GetCamera();
    return !camera || !camera->target;
}

}  // namespace

void TextureImage::Describe(Class<TextureImage>& table) {
    table.Base<Graphic>();
    table.Field<&TextureImage::texture>();
    table.Field<&TextureImage::camera>();
}

TextureImage* TextureImage::Showing(const Camera& camera) {
    if (!camera.target) return nullptr;
    TextureImage* found = nullptr;
    images.ForEach([&](TextureImage& image) {
        if (image.ShownTexture() == camera.target.get() && IsOnScreen(*image.object)) found = &image;
    });
    return found;
}

Affine TextureImage::ToScreen(const Camera& camera) {
    const TextureImage* const image = Showing(camera);
    if (!image) return Mapping(camera.View(), {{}, camera.PixelSize()});
    const Object& panel = *image->object;
    return Canvas::Of(panel)->ToScreen() * panel.WorldMatrix() * Mapping(camera.View(), panel.LocalRect());
}

const Sprite* TextureImage::ShownTexture() const { return camera ? camera->target.get() : texture.get(); }
float TextureImage::PreferredSize(int axis) { return ShownTexture() ? ShownTexture()->Size()[axis] : 0; }

void TextureImage::OnCreated() {
    images.Join(this);
    if (!camera || camera->target) return;
    const auto side = [&](int axis) { return std::max(1, static_cast<int>(std::round(object->Size()[axis]))); };
    camera->target = std::make_shared<RenderTexture>(side(0), side(1));
}

void TextureImage::Draw(Painter& painter, Color shade) {
    const Sprite* const shown = ShownTexture();
    if (!shown) return painter.DrawRectangle(object->LocalRect(), {.color = shade});
    const Camera* const drawing = painter.GetCamera();
    const bool intoItself = drawing && drawing->target.get() == shown;
    if (!intoItself) painter.Draw(*shown, object->LocalRect(), {.color = shade, .snap = true});
}
