#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/graphics/Bitmap.h"

// The text of an SVG file, taken apart far enough to draw any area of it at any size. Its y runs downwards.
class Svg {
public:
    // None without a root that has a size, and for what would take too long to draw.
    static std::optional<Svg> Parse(std::string_view text);

    std::optional<std::vector<float>> Numbers(std::string_view rootAttribute) const;  // none when it is absent
    std::vector<std::string> Groups() const;

    // What comes before the first named group, and that one group, with `palette` laid over the style rules.
    std::optional<Svg> Part(std::string_view group, std::string_view palette) const;

    Bitmap Render(Rect area, int width, int height) const;  // alpha not multiplied in
    bool CanRenderInStrips() const;
    size_t Hash() const;  // of all its text

    Rect view;  // in its own units
    Vec2 size;  // in reference pixels

private:
    struct Group {
        std::string id;
        size_t begin = 0, end = 0;
    };

    void FindGroups();

    std::string _root, _body;
    std::vector<Group> _groups;
};
