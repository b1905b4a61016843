#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

// Whether a line may begin with a letter: within a phrase only where the phrase is longer than a line.
enum class LineBreak : uint8_t { Never, WithinPhrase, Free };

// A character of a text, once its tags are read.
struct Letter {
    char32_t code = 0;
    size_t offset = 0;  // bytes into the text
    std::optional<Color> color;
    LineBreak lineBreak = LineBreak::Never;
};

namespace Letters {

std::vector<Letter> OfPlain(std::string_view text);
std::vector<Letter> OfTagged(std::string_view text);  // a tag that is not understood stays as it stands

bool IsSpace(char32_t code);      // one at which a line may break, and which takes no room there
bool IsInvisible(char32_t code);  // takes no room anywhere
bool IsMark(char32_t code);       // sits on the letter before it

}  // namespace Letters
