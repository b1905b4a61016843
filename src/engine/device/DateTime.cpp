/*
 * Converts between calendar dates, texts and ticks counted from the start of year 1, and between
 * universal time and the machine's local clock. Parse and ParseUniversal share ReadStamp, which
 * takes a date, then perhaps a time, then perhaps a zone, and refuses text left over; they differ
 * only in the clock of their answer. The reading helpers move the cursor they are given, so trying
 * several forms needs a copy for each attempt. Sums go through operator+, which keeps them within
 * the years 1 to 9999.
 */
#include "engine/device/DateTime.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <span>

#include "engine/base/Strings.h"
#include "engine/device/TextCursor.h"

namespace chrono = std::chrono;

namespace {

constexpr chrono::sys_days FIRST_DAY = chrono::year(1) / 1 / 1;
constexpr int64_t TicksOf(chrono::sys_days day) { return (day - FIRST_DAY).count() * Duration::DAY; }
// The last tick of year 9999, found as one before the start of year 10000.
constexpr int64_t LAST_TICK = TicksOf(chrono::year(10000) / 1 / 1) - 1;
// A default sys_days is 1 January 1970, where the system clock and time_t begin to count.
constexpr DateTime SYSTEM_EPOCH{TicksOf({})};

constexpr std::string_view MONTHS[] = {"January", "February", "March",     "April",   "May",      "June",
                                       "July",    "August",   "September", "October", "November", "December"};
constexpr std::string_view WEEKDAYS[] = {"Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday", "Sunday"};

// y: four digits; m, d: one or two; M, D: exactly two; N: the month's name, whole or its first three letters.
constexpr std::string_view DATE_FORMS[] = {"m/d/y", "y-m-d", "y/m/d", "d.m.y", "d N y", "N d, y", "N d y"};

chrono::year_month_day CalendarDay(DateTime moment) { return FIRST_DAY + chrono::days(moment.ticks / Duration::DAY); }

// How far the machine's local clock is ahead at a moment in universal time.
Duration OffsetAt(DateTime universal) {
    const time_t seconds = (universal - SYSTEM_EPOCH).ticks / Duration::SECOND;
    tm local{};
    // POSIX does not require localtime_r to look at the time zone setting, as localtime does, so
    // it is loaded here.
    tzset();
    localtime_r(&seconds, &local);
    // tm_gmtoff counts seconds east of UTC and includes summer time when it holds at that moment.
    return Duration::FromSeconds(local.tm_gmtoff);
}

// Counted from 1.
std::optional<int> ReadName(TextCursor& text, std::span<const std::string_view> names) {
    // The whole name is tried before its first three letters; the other way round, "January" would
    // leave "uary" behind.
    for (size_t i = 0; i < names.size(); ++i)
        if (text.Take(names[i]) || text.Take(names[i].substr(0, 3))) return i + 1;
    return {};
}

std::optional<DateTime> ReadDate(TextCursor& text, std::string_view form) {
    // They start at 0 and not empty, so a failed read is what empties them. A part that a form
    // never names would stay 0 and be refused by DateTime::Of.
    std::optional<int> year = 0, month = 0, day = 0;
    for (const char letter : form) {
        switch (letter) {
            case 'y':
                year = text.Number(4, 4);
                break;
            case 'm':
                month = text.Number(1, 2);
                break;
            case 'M':
                month = text.Number(2, 2);
                break;
            case 'N':
                month = ReadName(text, MONTHS);
                break;
            case 'd':
                day = text.Number(1, 2);
                break;
            case 'D':
                day = text.Number(2, 2);
                break;
            default:
                // Letters without a meaning of their own, such as "/" or ",", must stand in the
                // text as they are.
                if (!text.Take({&letter, 1})) return {};
        }
    }
    return year && month && day ? DateTime::Of(*year, *month, *day) : std::nullopt;
}

std::optional<DateTime> ReadAnyDate(TextCursor& text) {
    // A weekday in front is read past and not compared with the date.
    if (ReadName(text, WEEKDAYS)) text.SkipAnyOf(", ");
    // The first form that gives an existing date wins. "24/12/2026" fails as "m/d/y", for there is
    // no month 24, and no other form takes it; ParseDayMonthYear is there for that order.
    for (const std::string_view form : DATE_FORMS) {
        TextCursor attempt = text;
        if (const auto date = ReadDate(attempt, form)) {
            text = attempt;
            return date;
        }
    }
    return {};
}

std::optional<Duration> ReadTimeOfDay(TextCursor& text) {
    auto time = text.Clock();
    text.SkipAnyOf(" ");
    const bool afternoon = text.Take("PM");
    // Without AM or PM the time counts as written on a 24-hour clock.
    if (!time || (!afternoon && !text.Take("AM"))) return time;
    if (time->Hours() > 12) return {};
    // Hour 12 counts as 0 before the half day is added: 12:30 AM becomes 0:30, 12:30 PM stays
    // 12:30, and 6:30 PM becomes 18:30.
    return *time + Duration::FromHours((afternoon ? 12 : 0) - (time->Hours() == 12 ? 12 : 0));
}

// "Z", "GMT", "+02:00", "UTC-0330": how far the clock is ahead of UTC.
std::optional<Duration> ReadZone(TextCursor& text) {
    const bool named = text.Take("Z") || text.Take("GMT") || text.Take("UTC");
    const int sign = text.Take("+") ? 1 : text.Take("-") ? -1 : 0;
    // A name alone means no offset. With neither name nor sign there is no zone, which ReadStamp
    // treats as a mistake.
    if (sign == 0) return named ? std::optional(Duration{}) : std::nullopt;
    const auto hours = text.Number(1, 2);
    // Minutes may be left out only at the end of the text: "+02" has 0 of them, while "+02:" and
    // "+0330" must go on with two digits.
    const auto minutes = text.Take(":") || !text.IsAtEnd() ? text.Number(2, 2) : 0;
    if (!hours || !minutes || *hours > 14 || *minutes > 59) return {};
    // "UTC-0330" gives -(3 * 60 + 30), so -210 minutes.
    return Duration::FromMinutes(sign * (*hours * 60 + *minutes));
}

// The moment is kept as written, on the clock of its zone; subtracting the zone makes it
// universal.
struct Stamp {
    DateTime moment;
    std::optional<Duration> zone;  // none when the text names none
};

std::optional<Stamp> ReadStamp(std::string_view whole) {
    const std::string trimmed = Trim(whole);
    TextCursor text(trimmed);
    const auto date = ReadAnyDate(text);
    if (!date) return {};
    if (text.IsAtEnd()) return Stamp{*date, {}};

    // Something must part the date from the time: a "T", a space or a comma.
    if (!text.Take("T") && !text.Take(" ") && !text.Take(",")) return {};
    text.SkipAnyOf(" ");
    const auto time = ReadTimeOfDay(text);
    if (!time) return {};
    if (text.IsAtEnd()) return Stamp{*date + *time, {}};

    text.SkipAnyOf(" ");
    const auto zone = ReadZone(text);
    if (!zone || !text.IsAtEnd()) return {};
    return Stamp{*date + *time, zone};
}

}  // namespace

DateTime DateTime::Now() { return UtcNow().ToLocal(); }

DateTime DateTime::UtcNow() {
    using Ticks = chrono::duration<int64_t, std::ratio<1, Duration::SECOND>>;
    // The system clock may count in other steps than a DateTime, so its time is rounded down to
    // whole ticks.
    return SYSTEM_EPOCH + Duration{chrono::floor<Ticks>(chrono::system_clock::now().time_since_epoch()).count()};
}

std::optional<DateTime> DateTime::Of(int year, int month, int day, int hour, int minute, int second) {
    const auto within = [](int value, int least, int most) { return value >= least && value <= most; };
    // The chrono types hold only small numbers, so plain ints are checked before they are
    // converted. `ok` below then finds days a month lacks, such as 31 April.
    if (!within(year, 1, 9999) || !within(month, 1, 12) || !within(day, 1, 31)) return {};
    const chrono::year_month_day date = chrono::year(year) / month / day;
    if (!date.ok() || !within(hour, 0, 23) || !within(minute, 0, 59) || !within(second, 0, 59)) return {};
    return DateTime{TicksOf(date) + hour * Duration::HOUR + minute * Duration::MINUTE + second * Duration::SECOND};
}

std::optional<DateTime> DateTime::Parse(std::string_view whole) {
    const auto stamp = ReadStamp(whole);
    if (!stamp) return {};
    // "18:30+02:00" is 16:30 in universal time and goes on to local time from there. Without a
    // zone the text already counts as local.
    return stamp->zone ? (stamp->moment - *stamp->zone).ToLocal() : stamp->moment;
}

std::optional<DateTime> DateTime::ParseUniversal(std::string_view whole) {
    const auto stamp = ReadStamp(whole);
    if (!stamp) return {};
    // Without a zone the text is taken as local time and converted.
    return stamp->zone ? stamp->moment - *stamp->zone : stamp->moment.ToUniversal();
}

std::optional<DateTime> DateTime::ParseDayMonthYear(std::string_view whole) {
    TextCursor text(whole);
    const auto date = ReadDate(text, "D/M/y");
    // Neither spaces around the date nor anything after it is accepted.
    return text.IsAtEnd() ? date : std::nullopt;
}

std::string DateTime::Text() const {
    char date[40];
    std::snprintf(date, sizeof date, "%02d/%02d/%04d ", Month(), Day(), Year());
    return date + TimeOfDay().ClockText();
}

DateTime DateTime::ToLocal() const { return *this + OffsetAt(*this); }

// The first step may end on the other side of a change of the clocks.
DateTime DateTime::ToUniversal() const { return *this - OffsetAt(*this - OffsetAt(*this)); }

int DateTime::Year() const { return static_cast<int>(CalendarDay(*this).year()); }
int DateTime::Month() const { return static_cast<unsigned>(CalendarDay(*this).month()); }
int DateTime::Day() const { return static_cast<unsigned>(CalendarDay(*this).day()); }

DateTime DateTime::operator+(Duration duration) const {
    // Subtraction of a duration ends here too, so a day taken from the first moment leaves tick 0.
    return {std::clamp<int64_t>(ticks + duration.ticks, 0, LAST_TICK)};
}
