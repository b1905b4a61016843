/*
 * Reads numbers as spreadsheets format them. The public functions first settle what a comma means,
 * then share one path that drops currency signs, moves the sign to the front and parses.
 */
#include "data/sheets/SheetNumbers.h"

#include <cmath>

#include "engine/base/Strings.h"

namespace {

constexpr std::string_view CURRENCY_SIGNS[] = {"¤", "£"};

// Brings the sign to the front, where the plain parser wants it. Two signs stay two, and fail there.
std::string WithLeadingSign(const std::string& text) {
    // "(5)" and "5-" both become "-5".
    if (text.starts_with('(') && text.ends_with(')')) return Concat("-", Trim(text.substr(1, text.size() - 2)));
    if (text.ends_with('-') || text.ends_with('+')) return text.back() + text.substr(0, text.size() - 1);
    return text;
}

// Currency signs go first, so that "(£5)" is seen as "(5)" and the blank left by "£ 5" is trimmed.
std::optional<float> Parse(std::string text) {
    for (const std::string_view sign : CURRENCY_SIGNS) text = ReplaceAll(text, sign, "");
    return ParseFloat(WithLeadingSign(Trim(text)));
}

}  // namespace

std::optional<float> ParseWithDecimalComma(std::string_view cell) { return Parse(ReplaceAll(cell, ",", ".")); }

std::optional<float> ParseWithGroupComma(std::string_view cell) {
    const size_t point = cell.find('.');
    // A comma after the point cannot part groups, so "1.5,000" is refused.
    if (point != cell.npos && Contains(cell.substr(point), ",")) return {};
    return Parse(ReplaceAll(cell, ",", ""));
}

std::optional<int> ParseWholeNumber(std::string_view cell) {
    constexpr float BEYOND = 1u << 31;
    if (const auto plain = ParseInt(cell)) return plain;  // exact, however large
    const auto number = ParseWithGroupComma(cell);
    // 2147483648 is one more than an int can hold, so the cast below must not see it.
    if (!number || *number != std::floor(*number) || std::abs(*number) >= BEYOND) return {};
    return static_cast<int>(*number);
}
