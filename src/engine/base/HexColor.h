#pragma once

#include <optional>
#include <string_view>

#include "engine/base/Math.h"

// "#rrggbb" or "#rrggbbaa"; none for any other text.
std::optional<Color> ParseHexColor(std::string_view text);
