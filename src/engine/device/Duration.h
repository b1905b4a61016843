#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// A length of time in ticks of 100 ns. It may be negative.
struct Duration {
    static constexpr int64_t MILLISECOND = 10'000, SECOND = 1000 * MILLISECOND, MINUTE = 60 * SECOND,
                             HOUR = 60 * MINUTE, DAY = 24 * HOUR;
    static constexpr int64_t LIMIT = 4'000'000 * DAY;  // more than the calendar spans; lengths stop there

    // Rounded to whole milliseconds.
    static Duration FromMilliseconds(double milliseconds);
    static Duration FromSeconds(double seconds) { return FromMilliseconds(seconds * 1000); }
    static Duration FromMinutes(double minutes) { return FromSeconds(minutes * 60); }
    static Duration FromHours(double hours) { return FromMinutes(hours * 60); }
    static Duration FromDays(double days) { return FromHours(days * 24); }

    // What `Text` writes; also without the seconds, and a bare number of days.
    static std::optional<Duration> Parse(std::string_view text);

    std::string Text() const;       // "[-][d.]hh:mm:ss[.fffffff]"
    std::string ClockText() const;  // "hh:mm:ss" without sign and days

    // The parts of "d.hh:mm:ss.fff", each with the sign of the whole.
    int Days() const { return static_cast<int>(ticks / DAY); }
    int Hours() const { return static_cast<int>(ticks / HOUR % 24); }
    int Minutes() const { return static_cast<int>(ticks / MINUTE % 60); }
    int Seconds() const { return static_cast<int>(ticks / SECOND % 60); }

    double TotalDays() const { return static_cast<double>(ticks) / DAY; }
    double TotalHours() const { return static_cast<double>(ticks) / HOUR; }
    double TotalMinutes() const { return static_cast<double>(ticks) / MINUTE; }
    double TotalSeconds() const { return static_cast<double>(ticks) / SECOND; }
    double TotalMilliseconds() const { return static_cast<double>(ticks) / MILLISECOND; }

    Duration operator-() const { return {-ticks}; }
    Duration operator+(Duration other) const;
    Duration operator-(Duration other) const { return *this + -other; }
    Duration& operator+=(Duration other) { return *this = *this + other; }
    Duration& operator-=(Duration other) { return *this = *this - other; }
    auto operator<=>(const Duration&) const = default;

    int64_t ticks = 0;
};
