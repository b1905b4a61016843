#pragma once

#include <optional>
#include <string_view>

// Numbers as spreadsheets write them: with a sign before or after, in parentheses when negative, with a currency sign.

std::optional<float> ParseWithDecimalComma(std::string_view cell);  // "1,5" is 1.5
std::optional<float> ParseWithGroupComma(std::string_view cell);    // "1,500.5" is 1500.5
std::optional<int> ParseWholeNumber(std::string_view cell);         // "1,500.0" is 1500, and "2.5" is none
