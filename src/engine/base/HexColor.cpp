#include "engine/base/HexColor.h"

#include <charconv>

std::optional<Color> ParseHexColor(std::string_view text) {
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return {};
    unsigned bits = 0;
    const char* const end = text.data() + text.size();
    if (std::from_chars(text.data() + 1, end, bits, 16).ptr != end) return {};
    return text.size() == 7 ? Color::Hex(bits) : Color::Hex(bits >> 8, (bits & 0xff) / 255.f);
}
