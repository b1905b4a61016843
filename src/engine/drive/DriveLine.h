#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

// The words of one line of a drive script, taken from left to right. Blanks part them, quotes keep them together,
// and a word that begins with # ends the line. What is missing or does not fit throws `std::invalid_argument`.
class DriveLine {
public:
    explicit DriveLine(std::string_view line);

    bool IsAtEnd() const { return _next == _words.size(); }
    void ExpectEnd() const;

    std::string Word();
    float Number();
    int Integer(int least, int most);
    float Seconds();
    std::optional<Vec2> Pixel();  // none, and nothing taken, unless two numbers come next

private:
    struct Part {
        std::string text;
        bool quoted = false;  // a name, even when it reads as a number
    };

    std::optional<float> NumberAt(size_t index) const;

    std::vector<Part> _words;
    size_t _next = 0;
};
