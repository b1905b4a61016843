#pragma once

#include "engine/device/Duration.h"

// Reads the parts of a date or a duration from left to right. A copy of it keeps the place.
class TextCursor {
public:
    explicit TextCursor(std::string_view text) : _rest(text) {}

    bool IsAtEnd() const { return _rest.empty(); }
    bool Take(std::string_view word);  // in either letter case
    void SkipAnyOf(std::string_view letters);
    std::optional<int> Number(size_t fewestDigits, size_t mostDigits);
    std::optional<Duration> Clock();  // "hh:mm[:ss[.fffffff]]"

private:
    std::optional<int64_t> Fraction(int64_t whole);  // the digits after a point, as that part of `whole`
    size_t CountDigits() const;

    std::string_view _rest;
};
