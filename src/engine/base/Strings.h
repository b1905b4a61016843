#pragma once

#include <concepts>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Text helpers. None of them depends on the player's locale; letter case means that of ASCII.

std::string ToText(double number);  // the shortest text that reads back as the same number: "12", "0.1"
std::string ToText(float number);
inline std::string_view ToText(std::string_view text) { return text; }
inline std::string ToText(char letter) { return {letter}; }
inline std::string ToText(std::integral auto number) { return std::to_string(number); }

// Joins texts and numbers: Concat("row ", 3).
template <class... Parts>
std::string Concat(const Parts&... parts) {
    std::string text;
    ((text += ToText(parts)), ...);
    return text;
}

std::string Quoted(std::string_view text);
std::string Trim(std::string_view text);
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
std::string ReplaceAll(std::string_view text, std::string_view from, std::string_view to);
bool Contains(std::string_view text, std::string_view part);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);

std::vector<std::string> Split(std::string_view text, char separator);  // keeps empty parts
std::vector<std::string> SplitWords(std::string_view text);             // at white space, without empty parts
std::string Join(const std::vector<std::string>& parts, std::string_view separator);

// The whole text must be the number, but for white space around it and a leading sign.
std::optional<int> ParseInt(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);  // finite; with a decimal point and an optional exponent
