#pragma once

#include <map>
#include <optional>

#include "engine/graphics/Sprite.h"

class Svg;

// An SVG file whose top-level groups are the parts of a figure, drawn assembled.
class CutOut {
public:
    static constexpr std::string_view ENDINGS[] = {".svg"};
    static Asset<CutOut> Load(AssetFile file);

    std::vector<std::string> Groups() const;  // their ids, in drawing order

    // One group, also a hidden one, cropped to its own bounds; none when there is no such group. Its pivot is the
    // file's origin, so parts drawn at one place fit together. `palette` holds style rules that are laid over the
    // file's own: ".hair{fill:#333;stop-color:#333}". Asking again gives the same sprite while anything holds it.
    Asset<Sprite> Part(std::string_view group, std::string_view palette = {});

private:
    std::shared_ptr<const Svg> _svg;
    std::map<std::pair<std::string, std::string>, std::weak_ptr<Sprite>> _parts;
};
