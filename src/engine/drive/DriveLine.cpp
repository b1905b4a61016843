/*
 * Splits a line into words once, in the constructor, and then hands them out in order, with _next
 * as the place reached. Number, Integer and Seconds all take their word through Word, so they move
 * on even when they then reject it. Pixel alone looks ahead and may take nothing.
 */
#include "engine/drive/DriveLine.h"

#include <iomanip>
#include <sstream>
#include <stdexcept>

#include "engine/base/Strings.h"

namespace {

constexpr float LONGEST_WAIT = 1'000'000;  // seconds

[[noreturn]] void Reject(const auto&... parts) { throw std::invalid_argument(Concat(parts...)); }

}  // namespace

DriveLine::DriveLine(std::string_view line) {
    std::istringstream rest{std::string(line)};
    // Blanks go first, so that the end and # are tested where a word would begin: "a#b" is one
    // word, but "a #b" ends after the a.
    while (!(rest >> std::ws).eof() && rest.peek() != '#') {
        Part& word = _words.emplace_back();
        // Noted before std::quoted drops the quotes, since NumberAt must tell a quoted 7 from a
        // bare one.
        word.quoted = rest.peek() == '"';
        if (!(rest >> std::quoted(word.text))) Reject("a quote is not closed");
    }
}

void DriveLine::ExpectEnd() const {
    if (!IsAtEnd()) Reject(Quoted(_words[_next].text), " is one word too many (a name with blanks goes in quotes)");
}

std::string DriveLine::Word() {
    if (IsAtEnd()) Reject("a word is missing");
    return _words[_next++].text;
}

float DriveLine::Number() {
    const std::string word = Word();
    const auto number = ParseFloat(word);
    if (!number) Reject(Quoted(word), " is no number (a name with blanks goes in quotes)");
    return *number;
}

int DriveLine::Integer(int least, int most) {
    const std::string word = Word();
    const auto number = ParseInt(word);
    if (!number || *number < least || *number > most)
        Reject(Quoted(word), " is no whole number from ", least, " to ", most);
    return *number;
}

float DriveLine::Seconds() {
    const float seconds = Number();
    if (seconds < 0 || seconds > LONGEST_WAIT) Reject("nobody can wait ", seconds, " seconds");
    return seconds;
}

std::optional<Vec2> DriveLine::Pixel() {
    // Both are looked at before _next moves, so in "tap 7 Door" the 7 is still there to be read as
    // a name.
    const auto x = NumberAt(_next), y = NumberAt(_next + 1);
    if (!x || !y) return {};
    _next += 2;
    return Vec2{*x, *y};
}

std::optional<float> DriveLine::NumberAt(size_t index) const {
    return index < _words.size() && !_words[index].quoted ? ParseFloat(_words[index].text) : std::nullopt;
}
