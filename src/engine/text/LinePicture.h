#pragma once

#include <memory>

#include "engine/graphics/AtlasSlot.h"
#include "engine/graphics/Picture.h"
#include "engine/text/Label.h"

// One line of a text as pixels, with its colours, outline and shadow in them.
class LinePicture final : public Picture {
public:
    // What all lines of a text have in common.
    struct Style {
        float size = 0, swell = 0;  // reference pixels
        TextLook look;
        float scale = 1;  // device pixels per reference pixel

        float Reach() const;  // how far outline and shadow stand out, in reference pixels
        bool operator==(const Style&) const = default;
    };

    LinePicture(const TextLayout::Line& line, Style style);

    Patch Pixels(float scale) override;
    Rect Area() const { return _area; }  // in reference pixels from the start of the baseline
    bool IsLost() const;

private:
    std::optional<AtlasSlot> _slot;  // none for a line without ink
    Rect _area;
    Vec2 _texels;
};
