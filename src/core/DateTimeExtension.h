#pragma once

#include <string>
#include <string_view>

struct DateTime;

// Dates as the profile stores them and as the player reads them.
namespace DateTimeExtension {

std::string ConvertToString(const DateTime& time);  // "12/31/2025 23:59:00"
std::string ConvertToUIString(const DateTime& time);

// The day clock's now for a text that is no date, and with `mustBeFromPast` for a date that is still to come.
DateTime TryExtractingDateFromString(std::string_view date, bool mustBeFromPast);

}  // namespace DateTimeExtension
