#pragma once

#include <string>
#include <string_view>

// Steps through UTF-8 by characters. A byte that belongs to none counts as one character, U+FFFD.
namespace Utf8 {

char32_t Read(std::string_view text, size_t& offset);  // moves the offset, which must be before the end, past it
void Append(std::string& text, char32_t character);

size_t Next(std::string_view text, size_t offset);      // stops at the end
size_t Previous(std::string_view text, size_t offset);  // stops at 0
size_t Length(std::string_view text);

}  // namespace Utf8
