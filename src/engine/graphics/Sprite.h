#pragma once

#include <string>
#include <string_view>

#include "engine/base/Math.h"
#include "engine/resources/Resources.h"

class Picture;

// A picture with a size, a pivot and a border. Its pixels are made in the background, as finely as the screen needs.
// "Art/People/mara_e#head" names one part of a `CutOut`.
class Sprite {
public:
    static constexpr std::string_view ENDINGS[] = {".svg", ".png", ".jpg", ".jpeg", ".texture.json"};
    static Asset<Sprite> Load(AssetFile file);

    // From the bytes of a PNG, JPEG or SVG file; none, and no error in the log, when they are neither.
    static Asset<Sprite> FromBytes(std::string name, std::string_view bytes);
    static Asset<Sprite> Blank(std::string name, Vec2 size, Color color = Color::CLEAR);

    Sprite(std::string name, Vec2 size, std::shared_ptr<Picture> picture);

    Asset<Sprite> Copy() const;  // a new sprite that shares this one's pixels; change its fields at will

    Vec2 Size() const { return _size; }  // in reference pixels
    Rect PixelBounds() const;            // around the pivot, in reference pixels
    Rect Bounds() const;                 // around the pivot, in units

    std::string name;
    Vec2 pivot{.5f, .5f};  // a fraction of the size, from the lower left
    Margins border;        // the rim that keeps its size when sliced or tiled, in reference pixels
    float pixelsPerUnit = PIXELS_PER_UNIT;

protected:
    friend class Painter;

    Vec2 _size;
    std::shared_ptr<Picture> _picture;
};
