/*
 * Takes an id apart, accepting only two numbers around a single underscore, with one character
 * after them if the id has a lower-case letter.
 */
#include "data/LevelId.h"

#include <algorithm>

#include "data/IdParts.h"

LevelId::LevelId(std::string_view id) {
    // The bool counts as one character, so "3_7b" is parsed as "3_7".
    const std::string_view numbers = id.substr(0, id.size() - IsAdditional(id));
    if (std::ranges::count(numbers, '_') != 1 || !IdNumber(numbers, 0) || !IdNumber(numbers, 1)) return;
    location = IdNumber(numbers, 0);
    number = IdPart(numbers, 1);
    letter = id.substr(numbers.size());
}

bool LevelId::IsAdditional(std::string_view id) {
    return std::ranges::any_of(id, [](char letter) { return letter >= 'a' && letter <= 'z'; });
}
