#include "engine/graphics/CutOut.h"

#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/graphics/FilePicture.h"
#include "engine/graphics/Svg.h"

namespace {

constexpr float MEASURING_SIDE = 256;   // pixels, at most
constexpr float MEASURING_SCALE = .5f;  // at most: a level's people have about a thousand parts
constexpr float MARGIN = 1;             // pixels of the sketch; keeps the edges smooth when the part is turned

// The area that is painted, in the file's units. Drawing it roughly is the one way to learn what the loader makes of
// curves, joins and transforms.
Rect PaintedArea(const Svg& svg) {
    const float scale = std::min(MEASURING_SCALE, MEASURING_SIDE / std::max(svg.size.x, svg.size.y));
    const Bitmap sketch = svg.Render(svg.view, std::ceil(svg.size.x * scale), std::ceil(svg.size.y * scale));
    int left = sketch.width, right = 0, top = sketch.height, bottom = 0;
    for (int y = 0; y < sketch.height; ++y) {
        const Pixel* row = sketch.Row(y);
        int first = 0, last = sketch.width;
        while (first < last && row[first].a == 0) ++first;
        while (first < last && row[last - 1].a == 0) --last;
        if (first == last) continue;
        left = std::min(left, first);
        right = std::max(right, last);
        top = std::min(top, y);
        bottom = y + 1;
    }
    if (right == 0) return Rect::Around({}, {1, 1});
    return {svg.view.At({(left - MARGIN) / sketch.width, (top - MARGIN) / sketch.height}),
            svg.view.At({(right + MARGIN) / sketch.width, (bottom + MARGIN) / sketch.height})};
}

// The same people come back in every level, long after their files were let go.
Rect RememberedArea(const Svg& part) {
    static std::unordered_map<size_t, Rect> known;
    const auto [entry, isNew] = known.try_emplace(part.Hash());
    if (isNew) entry->second = PaintedArea(part);
    return entry->second;
}

}  // namespace

Asset<CutOut> CutOut::Load(AssetFile file) {
    auto svg = Svg::Parse(file.bytes);
    if (!svg) {
        Log::Error(file.source, ": this is no SVG picture that has a size and is soon drawn");
        return nullptr;
    }
    auto figure = std::make_shared<CutOut>();
    figure->_svg = std::make_shared<const Svg>(std::move(*svg));
    return figure;
}

std::vector<std::string> CutOut::Groups() const { return _svg->Groups(); }

Asset<Sprite> CutOut::Part(std::string_view group, std::string_view palette) {
    auto& known = _parts[{std::string(group), std::string(palette)}];
    if (!known.expired()) return known.lock();
    auto part = _svg->Part(group, palette);
    if (!part) return nullptr;

    const Rect area = RememberedArea(palette.empty() ? *part : *_svg->Part(group, {}));
    const Vec2 size = area.Size() * (_svg->size.x / _svg->view.Width());

    const auto picture = FilePicture::OfSvg(std::make_shared<const Svg>(std::move(*part)), area, size);
    auto sprite = std::make_shared<Sprite>(std::string(group), size, picture);
    sprite->pivot = {-area.min.x / area.Width(), area.max.y / area.Height()};
    known = sprite;
    return sprite;
}
