/*
 * Turns UTF-8 text into a list of letters, each with its code and the byte at which it began, so
 * that a letter can be traced back to the text even where tags were taken out. Colour tags work as
 * a stack: an opening one pushes, a closing one pops, and a letter takes the colour on top. Line
 * breaks are found last, over the finished list, so tags do not affect them.
 */
#include "engine/text/Letters.h"

#include <span>

#include "engine/base/HexColor.h"
#include "engine/base/Strings.h"
#include "engine/text/LineBreaks.h"
#include "engine/text/Utf8.h"

namespace {

constexpr std::string_view OPENING = "<color=", CLOSING = "</color>";
// Bounds the search for the closing bracket. It leaves 24 - 7 - 1 = 16 characters for the value,
// quotes included.
constexpr size_t LONGEST_TAG = 24;
constexpr size_t SHORT_HEX = 5;  // "#rgb" and "#rgba"

constexpr std::pair<std::string_view, unsigned> COLOR_NAMES[] = {
    {"aqua", 0x00ffff},   {"black", 0x000000},  {"blue", 0x0000ff},  {"brown", 0xa52a2a},  {"cyan", 0x00ffff},
    {"gray", 0x808080},   {"green", 0x008000},  {"grey", 0x808080},  {"lime", 0x00ff00},   {"magenta", 0xff00ff},
    {"maroon", 0x800000}, {"navy", 0x000080},   {"olive", 0x808000}, {"orange", 0xffa500}, {"purple", 0x800080},
    {"red", 0xff0000},    {"silver", 0xc0c0c0}, {"teal", 0x008080},  {"white", 0xffffff},  {"yellow", 0xffff00},
};

using Range = std::pair<char32_t, char32_t>;
// Both ends of a range belong to it, here and below.
constexpr Range MARKS[] = {{0x300, 0x36f}, {0xe31, 0xe31}, {0xe33, 0xe3a}, {0xe47, 0xe4e}, {0x3099, 0x309a}};
// The gap at 9 is the tab, which counts as a space instead.
constexpr Range INVISIBLE[] = {{0, 8},           {0xa, 0x1f},      {0x7f, 0x9f},     {0xad, 0xad},
                               {0x200b, 0x200f}, {0x2060, 0x2060}, {0xfe00, 0xfe0f}, {0xfeff, 0xfeff}};

bool IsIn(char32_t code, std::span<const Range> ranges) {
    return std::ranges::any_of(ranges, [&](Range range) { return code >= range.first && code <= range.second; });
}

std::optional<Color> ParseColor(std::string_view value) {
    // The least size of 2 keeps a lone quote from being taken for both.
    if (value.size() >= 2 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
    for (const auto& [name, rgb] : COLOR_NAMES)
        if (EqualsIgnoringCase(name, value)) return Color::Hex(rgb);
    if (!value.starts_with('#') || value.size() > SHORT_HEX) return ParseHexColor(value);

    std::string doubled = "#";
    // Each digit is written twice: "#f80" becomes "#ff8800".
    for (const char digit : value.substr(1)) doubled.append(2, digit);
    return ParseHexColor(doubled);
}

// Applies the tag that `text` begins with and answers its length; 0 when it begins with none.
size_t ReadTag(std::string_view text, std::vector<Color>& colors) {
    // A closing tag with nothing open is no tag, and stays in the text.
    if (text.starts_with(CLOSING) && !colors.empty()) {
        colors.pop_back();
        return CLOSING.size();
    }
    if (!text.starts_with(OPENING)) return 0;
    const size_t end = text.substr(0, LONGEST_TAG).find('>');
    // In "<color=red>" the bracket is at 10, so the value has 10 - 7 = 3 characters and the tag a
    // length of 11.
    const auto color = end == text.npos ? std::nullopt : ParseColor(text.substr(OPENING.size(), end - OPENING.size()));
    if (!color) return 0;
    colors.push_back(*color);
    return end + 1;
}

}  // namespace

std::vector<Letter> Letters::OfPlain(std::string_view text) {
    std::vector<Letter> letters;
    for (size_t offset = 0; offset < text.size();) {
        // Noted first, because reading the character moves the offset on.
        const size_t begin = offset;
        letters.push_back({Utf8::Read(text, offset), begin});
    }
    FindLineBreaks(letters);
    return letters;
}

std::vector<Letter> Letters::OfTagged(std::string_view text) {
    std::vector<Letter> letters;
    std::vector<Color> colors;
    for (size_t offset = 0; offset < text.size();) {
        const size_t begin = offset;
        offset += ReadTag(text.substr(offset), colors);
        // Back to the loop's condition, since the text may end with this tag or go on with
        // another.
        if (offset > begin) continue;
        letters.push_back({Utf8::Read(text, offset), begin});
        if (!colors.empty()) letters.back().color = colors.back();
    }
    FindLineBreaks(letters);
    return letters;
}

bool Letters::IsSpace(char32_t code) { return code == ' ' || code == '\t' || code == 0x3000; }
// The comparison with printable ASCII comes first and spares most Latin text the search through
// the ranges.
bool Letters::IsInvisible(char32_t code) { return (code < ' ' || code > '~') && IsIn(code, INVISIBLE); }
bool Letters::IsMark(char32_t code) { return code > '~' && IsIn(code, MARKS); }
