/*
 * Writes dates for the store and for the player, and reads both forms back. `ConvertToUIString`
 * fills in the pattern of the player's culture and `ParseInPlayersCulture` takes a text apart by
 * the same pattern, so a text must be read under the date pattern that wrote it.
 */
#include "core/DateTimeExtension.h"

#include "core/M.h"
#include "engine/base/Strings.h"
#include "engine/device/Device.h"
#include "meta/daily/TimeManager.h"

namespace {

// How a culture writes its dates; the first row whose name begins the player's culture counts.
struct DatePattern {
    std::string_view culture, pattern;
};
// The empty culture fits any name, so the search always finds a row; it must stay last. Each
// pattern needs its letters at 0, 2 and 4 with one separator between them, as the parser counts on
// that.
constexpr DatePattern DATE_PATTERNS[] = {
    {"en-US", "M/D/Y"}, {"de", "D.M.Y"}, {"pl", "D.M.Y"}, {"ru", "D.M.Y"}, {"tr", "D.M.Y"}, {"nl", "D-M-Y"},
    {"sv", "Y-M-D"},    {"ko", "Y-M-D"}, {"ja", "Y/M/D"}, {"zh", "Y/M/D"}, {"", "D/M/Y"},
};

std::string_view PatternOfPlayer() {
    const auto fits = [](const DatePattern& row) { return Device::CultureName().starts_with(row.culture); };
    return std::ranges::find_if(DATE_PATTERNS, fits)->pattern;
}

std::string TwoDigits(int number) { return Concat(number < 10 ? "0" : "", number); }

// Reads what `ConvertToUIString` writes.
std::optional<DateTime> ParseInPlayersCulture(std::string_view text) {
    const std::string_view pattern = PatternOfPlayer();
    // Without a time there is no blank, and `min` turns npos into the end of the text.
    const size_t dateEnd = std::min(text.find(' '), text.size());
    const auto parts = Split(text.substr(0, dateEnd), pattern[1]);
    if (parts.size() != 3) return {};
    // Half the letter's position is the index of its part: in "Y-M-D" the M stands at 2, so the
    // month is part 1.
    const auto part = [&](char letter) { return parts[pattern.find(letter) / 2]; };
    // For a German player "31.12.2025 23:59:00" becomes "12/31/2025 23:59:00"; the rest brings its
    // own leading blank.
    return DateTime::Parse(Concat(part('M'), '/', part('D'), '/', part('Y'), text.substr(dateEnd)));
}

}  // namespace

std::string DateTimeExtension::ConvertToString(const DateTime& time) { return time.Text(); }

std::string DateTimeExtension::ConvertToUIString(const DateTime& time) {
    std::string date = ReplaceAll(PatternOfPlayer(), "D", TwoDigits(time.Day()));
    date = ReplaceAll(date, "M", TwoDigits(time.Month()));
    date = ReplaceAll(date, "Y", ToText(time.Year()));
    return Concat(date, ' ', time.TimeOfDay().ClockText());
}

DateTime DateTimeExtension::TryExtractingDateFromString(std::string_view date, bool mustBeFromPast) {
    const DateTime now = M::TimeManager()->CurrentDateTime();
    auto parsed = DateTime::Parse(date);
    // The player's order is tried only after the stored form has failed.
    if (!parsed) parsed = ParseInPlayersCulture(date);
    return !parsed || (mustBeFromPast && *parsed > now) ? now : *parsed;
}
