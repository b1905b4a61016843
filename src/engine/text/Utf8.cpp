#include "engine/text/Utf8.h"

#include <algorithm>
#include <bit>

namespace {

constexpr char32_t REPLACEMENT = 0xfffd;
constexpr char32_t SMALLEST_OF_LENGTH[] = {0, 0, 0x80, 0x800, 0x10000};

bool IsValid(char32_t character) { return character <= 0x10ffff && (character < 0xd800 || character > 0xdfff); }

}  // namespace

char32_t Utf8::Read(std::string_view text, size_t& offset) {
    const size_t begin = offset++;
    const unsigned char lead = text[begin];
    const size_t length = std::countl_one(lead);
    if (length == 0) return lead;
    if (length == 1 || length > 4 || begin + length > text.size()) return REPLACEMENT;

    char32_t character = lead & 0x7f >> length;
    for (const char next : text.substr(begin + 1, length - 1)) {
        if ((next & 0xc0) != 0x80) return REPLACEMENT;
        character = character << 6 | (next & 0x3f);
    }
    if (character < SMALLEST_OF_LENGTH[length] || !IsValid(character)) return REPLACEMENT;
    offset = begin + length;
    return character;
}

void Utf8::Append(std::string& text, char32_t character) {
    if (!IsValid(character)) character = REPLACEMENT;
    if (character < 0x80) return text.push_back(character);
    const int length = character < 0x800 ? 2 : character < 0x10000 ? 3 : 4;
    text.push_back(0xff00 >> length | character >> 6 * (length - 1));
    for (int i = length - 2; i >= 0; --i) text.push_back(0x80 | (character >> 6 * i & 0x3f));
}

size_t Utf8::Next(std::string_view text, size_t offset) {
    if (offset >= text.size()) return text.size();
    Read(text, offset);
    return offset;
}

size_t Utf8::Previous(std::string_view text, size_t offset) {
    offset = std::min(offset, text.size());
    for (size_t length = std::min<size_t>(4, offset); length > 1; --length)
        if (Next(text, offset - length) == offset) return offset - length;
    return offset > 0 ? offset - 1 : 0;
}

size_t Utf8::Length(std::string_view text) {
    size_t length = 0;
    for (size_t offset = 0; offset < text.size(); offset = Next(text, offset)) ++length;
    return length;
}
