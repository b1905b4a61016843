/*
 * Breaks a text into lines and tells where its letters lie. The text is decoded into letters once;
 * wrapping walks them paragraph by paragraph, fills lines word by word, and stores for each line
 * its bytes, width and runs. The searches for a size or a balanced width wrap copies of a layout
 * anew, without decoding again. Carets, hits and selections go back from byte offsets to letters
 * by binary search, so the letters must stay in order of their offsets.
 */
#include "engine/text/TextLayout.h"

#include <utility>

#include "engine/text/Typeface.h"
#include "engine/text/Utf8.h"

namespace {

using Span = std::span<const Letter>;

constexpr float TOLERANCE = .05f;  // a box made as wide as the text must not break it by rounding
constexpr float LARGEST_SIZE = 4096;
constexpr std::u32string_view SENTENCE_ENDS = U"\n。！？….!?";

// Up to the first place at which a line may break, so with the spaces after it.
Span FirstWord(Span letters) {
    // The search starts at the second letter, as the first may carry the break that began this
    // word. The span must not be empty.
    const auto next = std::ranges::find(letters.subspan(1), LineBreak::Free, &Letter::lineBreak);
    return {letters.begin(), next};
}

size_t WithItsMarks(Span letter) {
    const auto isMark = [](const Letter& next) { return Letters::IsMark(next.code); };
    return letter.empty() ? 0 : std::ranges::find_if_not(letter.subspan(1), isMark) - letter.begin();
}

Span WithoutEndingSpaces(Span letters) {
    while (!letters.empty() && Letters::IsSpace(letters.back().code)) letters = letters.first(letters.size() - 1);
    return letters;
}

// Whether a sentence loses its first or last few letters to the other line.
bool LeavesStub(Span before, Span after) {
    constexpr size_t FEW = 3;  // with the mark
    const auto endsSentence = [](const Letter& letter) {
        return SENTENCE_ENDS.find(letter.code) != SENTENCE_ENDS.npos;
    };
    before = WithoutEndingSpaces(before);
    // A break right after a sentence is a good one, however short the sentence was.
    if (before.empty() || endsSentence(before.back())) return false;
    // "Yes. I | went" leaves a stub before the break, and "saw | it." one after it.
    return std::ranges::any_of(before.last(std::min(FEW, before.size())), endsSentence) ||
           std::ranges::any_of(after.first(std::min(FEW, after.size())), endsSentence);
}

}  // namespace

TextLayout::TextLayout(std::string text, TextFormat format, float wrapWidth)
    : _text(std::move(text)), _format(std::move(format)) {
    _letters = _format.colorTags ? Letters::OfTagged(_text) : Letters::OfPlain(_text);
    Wrap(wrapWidth);
}

TextLayout TextLayout::Rewrapped(float size, float wrapWidth) const {
    TextLayout other = *this;
    other._format.size = size;
    other.Wrap(wrapWidth);
    return other;
}

void TextLayout::Wrap(float width) {
    _font = _format.font ? _format.font : Font::Default();
    _wrapWidth = width;
    _lines.clear();
    _size = {};
    _cutsWord = false;
    // The body runs at least once, so an empty text gets a line, and a line feed at the very end
    // opens another.
    for (auto begin = _letters.begin();; ++begin) {
        const auto end = std::ranges::find(begin, _letters.end(), U'\n', &Letter::code);
        AddParagraph({begin, end}, end == _letters.end() ? _text.size() : end->offset);
        if ((begin = end) == _letters.end()) break;
    }
    // Spacing counts between lines only: 3 lines of size 32 at spacing 1.5 are 38.4 * (1 + 2 *
    // 1.5) = 153.6 high.
    _size.y = _format.size * LINE_HEIGHT * (1 + (_lines.size() - 1) * _format.lineSpacing);
}

void TextLayout::AddParagraph(Span letters, size_t end) {
    size_t count = 0;  // of the letters on the line so far
    // The first counts the spaces after the last word, the second stops at its ink. In a width of
    // 100, words of 40 with spaces of 10 reach 90 of ink and 100 in all; a third word breaks the
    // line, which is then 90 wide.
    float width = 0, inkWidth = 0;
    Span word;  // the next one, or what is left of it: one that fills many lines is not walked anew for each
    const auto breakLine = [&] {
        // There must be a letter left after the line: its offset ends this line and begins the
        // next.
        AddLine(letters.first(count), letters[count].offset, inkWidth);
        letters = letters.subspan(std::exchange(count, 0));
        width = inkWidth = 0;
    };

    while (count < letters.size()) {
        if (word.empty()) word = FirstWord(letters.subspan(count));
        const Span ink = WithoutEndingSpaces(word);
        // Spaces alone don't break a line, they hang over its end. The word is kept, and tried
        // again on the empty line.
        if (count > 0 && !ink.empty() && width + WidthOf(ink) > _wrapWidth + TOLERANCE) {
            breakLine();
        } else if (const size_t fitting = count > 0 ? ink.size() : FittingCount(ink); fitting < ink.size()) {
            _cutsWord = true;
            // At least one letter is taken here, or the loop would not end.
            inkWidth = WidthOf(ink.first(count = fitting));
            word = word.subspan(fitting);
            breakLine();
        } else {
            inkWidth = width + WidthOf(ink);
            width = inkWidth + WidthOf(word.subspan(ink.size()));
            count += word.size();
            word = {};
        }
    }
    // Spaces at the end of a paragraph count towards its width as long as they fit.
    AddLine(letters, end, width <= _wrapWidth + TOLERANCE ? width : inkWidth);
}

// How much of a word goes on a line of its own: at least one letter, and never one without its marks.
size_t TextLayout::FittingCount(Span word) const {
    constexpr size_t USUAL = 32;
    const auto fits = [&](size_t count) { return WidthOf(word.first(count)) <= _wrapWidth + TOLERANCE; };
    if (word.size() <= USUAL && fits(word.size())) return word.size();

    // Doubling finds a limit without measuring all of a long word, and halving closes in on it. If
    // 10 of 40 letters fit, 8 fits and 16 does not, then 12, 10 and 11 are tried.
    size_t tooMany = 1;
    while (tooMany <= word.size() && fits(tooMany)) tooMany *= 2;
    size_t fitting = tooMany / 2;
    // One more than the word has stands for "too many" when all that was tried did fit, so that
    // the whole word can still be found.
    for (tooMany = std::min(tooMany, word.size() + 1); tooMany - fitting > 1;) {
        const size_t middle = (fitting + tooMany) / 2;
        (fits(middle) ? fitting : tooMany) = middle;
    }
    if (fitting == word.size()) return fitting;
    while (fitting > 0 && Letters::IsMark(word[fitting].code)) --fitting;
    // A break that the script permits is preferred to a fuller line.
    for (size_t count = fitting; count > 0; --count)
        if (word[count].lineBreak == LineBreak::WithinPhrase) return count;
    // If not even the first letter fits, it is taken with its marks and overflows.
    return std::max(fitting, WithItsMarks(word));
}

void TextLayout::AddLine(Span letters, size_t end, float width) {
    _lines.push_back(
        {letters.empty() ? end : letters.front().offset, end, width, RunsOf(WithoutEndingSpaces(letters))});
    _size.x = std::max(_size.x, width);
}

std::vector<TextLayout::Run> TextLayout::RunsOf(Span letters) const {
    std::vector<Run> runs;
    for (const Letter& letter : letters) {
        if (Letters::IsInvisible(letter.code)) continue;
        const char32_t code = letter.code == '\t' ? ' ' : letter.code;
        // A mark stays in the typeface of its letter if that has it, as a run of its own would
        // part the two.
        const bool staysWithLetter = Letters::IsMark(code) && !runs.empty() && runs.back().face->Has(code);
        Typeface* face = staysWithLetter ? runs.back().face : _font->FaceFor(code, _format.style);
        if (!face) continue;
        if (runs.empty()) {
            runs.push_back({"", face, letter.color});
        } else if (const Run& last = runs.back(); last.face != face || last.color != letter.color) {
            // Advances are in ems: after a run of 2.5 at size 32 the next starts 80 further on.
            runs.push_back({"", face, letter.color, last.x + last.face->Advance(last.text) * _format.size});
        }
        Utf8::Append(runs.back().text, code);
    }
    return runs;
}

float TextLayout::WidthOf(Span letters) const {
    const std::vector<Run> runs = RunsOf(letters);
    return runs.empty() ? 0 : runs.back().x + runs.back().face->Advance(runs.back().text) * _format.size;
}

float TextLayout::BestSize(const std::string& text, TextFormat format, Vec2 box, float smallest, bool wrap) {
    const float largest = format.size;
    if (largest <= smallest) return largest;
    const TextLayout full(text, std::move(format), wrap ? box.x : NO_WRAP);
    // A text whose word was cut may well be within the box, so that is asked separately.
    const auto fits = [&](const TextLayout& layout) {
        return !layout._cutsWord && layout._size.x <= box.x + TOLERANCE && layout._size.y <= box.y + TOLERANCE;
    };
    if (fits(full)) return largest;

    // The lower end is not tried: it is the answer when nothing fits. From 10 to 40, with 22 as
    // the largest that fits, the sizes tried are 25, 17, 21, 23 and 22.
    float fitting = std::floor(std::max(smallest, 0.f)), tooLarge = std::ceil(std::min(largest, LARGEST_SIZE));
    while (tooLarge - fitting > 1) {
        const float middle = std::floor((fitting + tooLarge) / 2);
        (fits(full.Rewrapped(middle, full._wrapWidth)) ? fitting : tooLarge) = middle;
    }
    // Rounding down may have gone below a smallest size with a fraction.
    return std::max(fitting, smallest);
}

TextLayout TextLayout::Balanced(const std::string& text, const TextFormat& format, float widest) {
    TextLayout best(text, format, widest);
    const size_t lines = best._lines.size();
    // Each step is one em narrower than the last, starting from the longest line rather than from
    // the limit.
    for (float width = best._size.x - format.size; lines > 1 && width > widest / 2; width -= format.size) {
        TextLayout narrower = best.Rewrapped(format.size, width);
        if (narrower._lines.size() > lines) break;
        // Of equally smooth layouts the narrower wins.
        if (narrower.Roughness() <= best.Roughness()) best = std::move(narrower);
    }
    // The layout reports the width it was asked for, not the one that shaped its lines.
    best._wrapWidth = widest;
    return best;
}

int TextLayout::Roughness() const {
    // One cut phrase weighs more than two stubs.
    constexpr int OF_CUT_PHRASE = 3, OF_STUB = 1;
    int roughness = 0;
    for (const Line& line : std::span(_lines).subspan(1)) {
        const auto first = std::ranges::lower_bound(_letters, line.begin, {}, &Letter::offset);
        if (first == _letters.end()) continue;
        if (first->lineBreak != LineBreak::Free) roughness += OF_CUT_PHRASE;
        if (LeavesStub({_letters.begin(), first}, {first, _letters.end()})) roughness += OF_STUB;
    }
    return roughness;
}

std::string TextLayout::PlainText() const {
    std::string plain;
    for (const Letter& letter : _letters) Utf8::Append(plain, letter.code);
    return plain;
}

Rect TextLayout::Bounds(Rect box) const {
    // Negative if the text overflows: centred, it then stands out equally on both sides. In a box
    // of 200 by 100, a centred text of 80 by 40 gets 60 and 30.
    const Vec2 before = (box.Size() - _size) * SharesOf(_format.alignment);
    const Vec2 corner{box.min.x + before.x, box.max.y - before.y - _size.y};
    return {corner, corner + _size};
}

Rect TextLayout::LineBounds(size_t line, Rect box) const {
    // Each line is aligned by its own width, while the top comes from the block as a whole.
    const float height = _format.size * LINE_HEIGHT, width = _lines.at(line).width;
    const float left = box.min.x + (box.Width() - width) * SharesOf(_format.alignment).x;
    const float top = Bounds(box).max.y - line * height * _format.lineSpacing;
    return {{left, top - height}, {left + width, top}};
}

Span TextLayout::LettersOf(const Line& line, size_t before) const {
    // Clamping lets callers pass any offset: one before the line gives no letters, one after it
    // gives them all.
    return {std::ranges::lower_bound(_letters, line.begin, {}, &Letter::offset),
            std::ranges::lower_bound(_letters, std::clamp(before, line.begin, line.end), {}, &Letter::offset)};
}

float TextLayout::CaretX(size_t line, size_t offset, Rect box) const {
    return LineBounds(line, box).min.x + WidthOf(LettersOf(_lines[line], offset));
}

Rect TextLayout::Caret(size_t offset, Rect box) const {
    size_t line = 0;
    while (line + 1 < _lines.size() && _lines[line + 1].begin <= offset) ++line;
    Rect caret = LineBounds(line, box);
    caret.min.x = caret.max.x = CaretX(line, offset, box);
    return caret;
}

size_t TextLayout::OffsetAt(Vec2 point, Rect box) const {
    size_t index = 0;
    while (index + 1 < _lines.size() && point.y < LineBounds(index, box).min.y) ++index;
    const Line& line = _lines[index];

    // The end of a line that was broken is the beginning of the next.
    std::vector<size_t> stops;
    for (const Letter& letter : LettersOf(line, line.end))
        if (stops.empty() || !Letters::IsMark(letter.code)) stops.push_back(letter.offset);
    // After a line feed, or on the last line, the end is a place of its own. The list is never
    // empty, which the lines below rely on.
    if (index + 1 == _lines.size() || _lines[index + 1].begin != line.end || stops.empty()) stops.push_back(line.end);

    const auto xOf = [&](size_t offset) { return CaretX(index, offset, box); };
    const auto right = std::ranges::lower_bound(stops, point.x, {}, xOf);
    if (right == stops.begin()) return stops.front();
    // The nearer side wins, and the right one in the middle: between 10 and 20, 14 goes left and
    // 15 right.
    return right == stops.end() || point.x - xOf(right[-1]) < xOf(*right) - point.x ? right[-1] : *right;
}

std::vector<Rect> TextLayout::Selection(size_t begin, size_t end, Rect box) const {
    if (begin > end) std::swap(begin, end);
    std::vector<Rect> areas;
    for (size_t line = 0; line < _lines.size(); ++line) {
        if (end <= _lines[line].begin || begin >= _lines[line].end || begin == end) continue;
        Rect& area = areas.emplace_back(LineBounds(line, box));
        // Offsets beyond the line are clamped to it, so lines in the middle are covered whole, and
        // an empty one gets an area of no width.
        area.min.x = CaretX(line, begin, box);
        area.max.x = CaretX(line, end, box);
    }
    return areas;
}
