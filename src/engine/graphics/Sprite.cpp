#include "engine/graphics/Sprite.h"

#include "engine/base/Log.h"
#include "engine/graphics/CutOut.h"
#include "engine/graphics/FilePicture.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/Svg.h"

namespace {

// The numbers of one of our own attributes, in reference pixels; none when it is absent or wrong.
std::optional<std::vector<float>> PixelsOf(const Svg& svg, std::string_view attribute, size_t count,
                                           std::string_view source) {
    auto numbers = svg.Numbers(attribute);
    if (!numbers) return {};
    if (numbers->size() != count) {
        Log::Error(source, ": ", attribute, " needs ", count, " numbers");
        return {};
    }
    for (size_t i = 0; i < count; ++i) (*numbers)[i] *= svg.size[i % 2] / svg.view.Size()[i % 2];
    return numbers;
}

Asset<Sprite> FromSvg(std::string name, Svg parsed, std::string_view source) {
    const auto svg = std::make_shared<const Svg>(std::move(parsed));
    auto sprite = std::make_shared<Sprite>(std::move(name), svg->size, FilePicture::OfSvg(svg, svg->view, svg->size));
    if (const auto sides = PixelsOf(*svg, "data-border", 4, source))
        sprite->border = {(*sides)[0], (*sides)[1], (*sides)[2], (*sides)[3]};
    if (const auto point = PixelsOf(*svg, "data-pivot", 2, source))
        sprite->pivot = {(*point)[0] / svg->size.x, 1 - (*point)[1] / svg->size.y};
    return sprite;
}

Asset<Sprite> FromFile(std::string name, std::string_view bytes, std::string_view source) {
    if (const auto picture = FilePicture::OfPngOrJpeg(name, bytes))
        return std::make_shared<Sprite>(std::move(name), picture->Size(), picture);
    auto svg = Svg::Parse(bytes);
    return svg ? FromSvg(std::move(name), std::move(*svg), source) : nullptr;
}

}  // namespace

Asset<Sprite> Sprite::Load(AssetFile file) {
    if (file.source.ends_with(RenderTexture::ENDINGS[0])) return Resources::Load<RenderTexture>(file.path);
    if (const size_t mark = file.path.find('#'); mark != std::string::npos) {
        const auto figure = Resources::Load<CutOut>(file.path.substr(0, mark));
        return figure ? figure->Part(file.path.substr(mark + 1)) : nullptr;
    }
    auto sprite = FromFile(file.Name(), file.bytes, file.source);
    if (!sprite)
        Log::Error(file.source,
                   ": this is no PNG or JPEG picture, and no SVG picture that has a size and is soon drawn");
    return sprite;
}

Asset<Sprite> Sprite::FromBytes(std::string name, std::string_view bytes) { return FromFile(name, bytes, name); }

Asset<Sprite> Sprite::Blank(std::string name, Vec2 size, Color color) {
    const Pixel fill = Pixel::Of(color);
    const auto svg = std::make_shared<const Svg>(
        *Svg::Parse(Concat("<svg viewBox='0 0 1 1'><path d='M-1-1H2V2H-1Z' opacity='", Clamp01(color.a), "' fill='rgb(",
                           fill.r, ',', fill.g, ',', fill.b, ")'/></svg>")));
    return std::make_shared<Sprite>(std::move(name), size, FilePicture::OfSvg(svg, svg->view, svg->size));
}

Sprite::Sprite(std::string name, Vec2 size, std::shared_ptr<Picture> picture)
    : name(std::move(name)), _size(size), _picture(std::move(picture)) {}

Asset<Sprite> Sprite::Copy() const { return std::make_shared<Sprite>(*this); }

Rect Sprite::PixelBounds() const { return {-_size * pivot, _size - _size * pivot}; }

Rect Sprite::Bounds() const {
    const Rect pixels = PixelBounds();
    return {pixels.min / pixelsPerUnit, pixels.max / pixelsPerUnit};
}
