#pragma once

#include "engine/device/Duration.h"

// A moment from year 1 to year 9999 on a clock that knows no time zone. By default the smallest one; sums stop at
// both ends.
struct DateTime {
    static DateTime Now();  // on the machine's local clock
    static DateTime UtcNow();

    // None for a day or a time that does not exist.
    static std::optional<DateTime> Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

    // What `Text` writes, "2026-12-24T18:30:05.25Z", "24.12.2026 18:30", "Thu, 24 Dec 2026 18:30:05 GMT",
    // "12/24/2026 6:30 PM", and each without its time. One that names its zone is turned into local time.
    static std::optional<DateTime> Parse(std::string_view text);
    static std::optional<DateTime> ParseUniversal(std::string_view text);     // the same moment, in universal time
    static std::optional<DateTime> ParseDayMonthYear(std::string_view text);  // exactly "24/12/2026"

    std::string Text() const;  // "12/24/2026 18:30:05", whatever the player's language

    // Between universal time and the machine's local clock, with the summer time of that day.
    DateTime ToLocal() const;
    DateTime ToUniversal() const;

    int Year() const;
    int Month() const;                                     // from 1
    int Day() const;                                       // from 1
    DateTime Date() const { return *this - TimeOfDay(); }  // at midnight
    Duration TimeOfDay() const { return {ticks % Duration::DAY}; }

    DateTime operator+(Duration duration) const;
    DateTime operator-(Duration duration) const { return *this + -duration; }
    Duration operator-(DateTime earlier) const { return {ticks - earlier.ticks}; }
    auto operator<=>(const DateTime&) const = default;

    int64_t ticks = 0;  // since the beginning of year 1
};
