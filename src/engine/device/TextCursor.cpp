/*
 * Reads text by cutting what was taken off the front of a view, so the text itself must outlive
 * the cursor.
 */
#include "engine/device/TextCursor.h"

#include <algorithm>

#include "engine/base/Strings.h"

bool TextCursor::Take(std::string_view word) {
    if (!EqualsIgnoringCase(_rest.substr(0, word.size()), word)) return false;
    _rest.remove_prefix(word.size());
    return true;
}

void TextCursor::SkipAnyOf(std::string_view letters) {
    _rest.remove_prefix(std::min(_rest.find_first_not_of(letters), _rest.size()));
}

std::optional<int> TextCursor::Number(size_t fewestDigits, size_t mostDigits) {
    // Too few digits take nothing. Digits beyond mostDigits stay, so "123:00" fails in Clock,
    // which takes 12 and then finds no colon.
    const size_t count = std::min(CountDigits(), mostDigits);
    if (count < fewestDigits) return {};
    const auto number = ParseInt(_rest.substr(0, count));
    _rest.remove_prefix(count);
    return number;
}

std::optional<Duration> TextCursor::Clock() {
    const auto hours = Number(1, 2);
    if (!Take(":")) return {};
    const auto minutes = Number(1, 2);
    // Without a colon the seconds are 0, but a colon with no digit after it makes the whole clock
    // fail. The same holds for the point.
    const auto seconds = Take(":") ? Number(1, 2) : 0;
    const auto fraction = Take(".") ? Fraction(Duration::SECOND) : 0;
    if (!hours || !minutes || !seconds || !fraction || *hours > 23 || *minutes > 59 || *seconds > 59) return {};
    return Duration{*hours * Duration::HOUR + *minutes * Duration::MINUTE + *seconds * Duration::SECOND + *fraction};
}

std::optional<int64_t> TextCursor::Fraction(int64_t whole) {
    const size_t count = CountDigits();
    if (count == 0) return {};
    int64_t part = 0;
    // Each digit weighs a tenth of the one before: with 10'000'000 as whole, "25" gives 2'000'000
    // + 500'000. From the eighth digit on the weight is 0.
    for (const char digit : _rest.substr(0, count)) part += (digit - '0') * (whole /= 10);
    _rest.remove_prefix(count);
    return part;
}

size_t TextCursor::CountDigits() const { return std::min(_rest.find_first_not_of("0123456789"), _rest.size()); }
