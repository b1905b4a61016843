/*
 * Cuts, changes and joins text, and turns numbers into text and back. The public functions are
 * thin layers over a few local helpers: both number writers share one template, as do both number
 * parsers. Trimming works on views into the caller's text, and characters are copied only when a
 * string is built.
 */
#include "engine/base/Strings.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace {

constexpr std::string_view WHITE_SPACE = " \t\r\n\v\f";

char LowerLetter(char c) { return c >= 'A' && c <= 'Z' ? c - 'A' + 'a' : c; }
char UpperLetter(char c) { return c >= 'a' && c <= 'z' ? c - 'a' + 'A' : c; }

std::string_view Trimmed(std::string_view text) {
    const size_t first = text.find_first_not_of(WHITE_SPACE);
    // Text of nothing but white space ends here, since there is no first character to count from.
    if (first == text.npos) return {};
    return text.substr(first, text.find_last_not_of(WHITE_SPACE) - first + 1);
}

template <class Number>
std::string ShortestText(Number number) {
    // Zero and sizes from 0.00001 up to, but not including, 1e15 are written out in full; others
    // get an exponent, which also keeps the text within the buffer.
    const bool plain = number == 0 || (std::abs(number) >= 1e-5 && std::abs(number) < 1e15);
    const auto format = plain ? std::chars_format::fixed : std::chars_format::scientific;
    char buffer[40];
    return {buffer, std::to_chars(buffer, std::end(buffer), number, format).ptr};
}

template <class Number>
std::optional<Number> ParseNumber(std::string_view text) {
    text = Trimmed(text);
    // `from_chars` takes a minus but no plus. "+5" becomes "5", while "+-5" keeps its plus and so
    // fails.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // Rejects leftovers as in "12px", numbers too large for the type, and the "inf" and "nan" that
    // `from_chars` accepts for floats.
    if (error != std::errc{} || end != text.data() + text.size() || !std::isfinite(number)) return {};
    return number;
}

}  // namespace

std::string ToText(double number) { return ShortestText(number); }
std::string ToText(float number) { return ShortestText(number); }

std::string Quoted(std::string_view text) { return Concat('"', text, '"'); }
std::string Trim(std::string_view text) { return std::string(Trimmed(text)); }

std::string ToLower(std::string_view text) {
    std::string lower(text);
    std::ranges::transform(lower, lower.begin(), LowerLetter);
    return lower;
}

std::string ToUpper(std::string_view text) {
    std::string upper(text);
    std::ranges::transform(upper, upper.begin(), UpperLetter);
    return upper;
}

std::string ReplaceAll(std::string_view text, std::string_view from, std::string_view to) {
    std::string result;
    // An empty `from` would match at 0 forever, so it leaves the text as it is. Replacements are
    // not searched again: "aaa" with "aa" turned into "b" gives "ba".
    for (size_t at; !from.empty() && (at = text.find(from)) != text.npos; text.remove_prefix(at + from.size()))
        result.append(text.substr(0, at)).append(to);
    return result.append(text);
}

bool Contains(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, {}, LowerLetter, LowerLetter);
}

// There is one part more than there are separators: "a,,b" gives "a", "" and "b", and empty text
// gives one empty part.
std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    for (size_t at; (at = text.find(separator)) != text.npos; text.remove_prefix(at + 1))
        parts.emplace_back(text.substr(0, at));
    parts.emplace_back(text);
    return parts;
}

std::vector<std::string> SplitWords(std::string_view text) {
    std::vector<std::string> words;
    // The word just added tells how much to skip. For the last word the search finds nothing, and
    // `substr` then takes all that is left.
    for (text = Trimmed(text); !text.empty(); text = Trimmed(text.substr(words.back().size())))
        words.emplace_back(text.substr(0, text.find_first_of(WHITE_SPACE)));
    return words;
}

std::string Join(const std::vector<std::string>& parts, std::string_view separator) {
    std::string text;
    // Compares addresses, not texts, so a later part equal to the first still gets its separator.
    for (const auto& part : parts) text.append(&part == parts.data() ? "" : separator).append(part);
    return text;
}

std::optional<int> ParseInt(std::string_view text) { return ParseNumber<int>(text); }
std::optional<float> ParseFloat(std::string_view text) { return ParseNumber<float>(text); }
