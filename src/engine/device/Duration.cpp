/*
 * Turns numbers and text into lengths of time in ticks and back, and keeps what it makes within
 * LIMIT.
 */
#include "engine/device/Duration.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "engine/base/Strings.h"
#include "engine/device/TextCursor.h"

namespace {

std::optional<Duration> ReadLength(TextCursor& text) {
    // The first number may be days or hours, so a copy reads ahead: in "5:30" the colon shows
    // hours and Clock starts again from the untouched cursor, while "5" or "5.06:00" means five
    // days.
    TextCursor afterDays = text;
    const auto days = afterDays.Number(1, 7);
    if (!days || *days > Duration::LIMIT / Duration::DAY) return {};
    if (afterDays.Take(":")) return text.Clock();
    text = afterDays;
    const auto clock = text.Take(".") ? text.Clock() : Duration{};
    return clock ? std::optional(Duration::FromDays(*days) + *clock) : std::nullopt;
}

}  // namespace

Duration Duration::FromMilliseconds(double milliseconds) {
    constexpr double MOST = LIMIT / MILLISECOND;
    // llround has no defined result for NaN or beyond its range, hence the zero here and the clamp
    // before rounding.
    if (std::isnan(milliseconds)) return {};
    return {std::llround(std::clamp(milliseconds, -MOST, MOST)) * MILLISECOND};
}

std::optional<Duration> Duration::Parse(std::string_view whole) {
    const std::string trimmed = Trim(whole);
    TextCursor text(trimmed);
    const bool negative = text.Take("-");
    const auto length = ReadLength(text);
    if (!length || !text.IsAtEnd()) return {};
    return negative ? -*length : *length;
}

std::string Duration::Text() const {
    char fraction[16] = "";
    // The sign goes in front once and the parts lose theirs: -15'000'000 ticks become
    // "-00:00:01.5000000".
    if (ticks % SECOND != 0) std::snprintf(fraction, sizeof fraction, ".%07d", std::abs(int(ticks % SECOND)));
    return Concat(ticks < 0 ? "-" : "", Days() != 0 ? Concat(std::abs(Days()), ".") : "", ClockText(), fraction);
}

std::string Duration::ClockText() const {
    char text[40];
    std::snprintf(text, sizeof text, "%02d:%02d:%02d", std::abs(Hours()), std::abs(Minutes()), std::abs(Seconds()));
    return text;
}

// Two lengths at LIMIT add up to 6.912e18 ticks, which int64_t still holds, so clamping after the
// sum is enough.
Duration Duration::operator+(Duration other) const { return {std::clamp(ticks + other.ticks, -LIMIT, LIMIT)}; }
