#pragma once

#include <limits>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/text/Font.h"
#include "engine/text/Letters.h"

enum class TextAlignment { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };

// Of the spare room: how much lies left of what is aligned, and how much above it.
constexpr Vec2 SharesOf(TextAlignment alignment) {
    const int index = static_cast<int>(alignment);
    return {index % 3 / 2.f, index / 3 / 2.f};
}

struct TextFormat {
    Asset<Font> font;  // none: the default one
    float size = 32;   // of the em, in reference pixels
    FontStyle style = FontStyle::Normal;
    TextAlignment alignment = TextAlignment::TopLeft;
    float lineSpacing = 1;
    bool colorTags = true;  // <color=green>…</color> and <color=#rrggbb>…</color>; off, they show as they stand

    bool operator==(const TextFormat&) const = default;
};

// A text broken into lines, in reference pixels, so that it breaks alike in every window. It needs no open screen.
// Making one costs some microseconds a word: keep it while text, format and width stay the same.
class TextLayout {
public:
    static constexpr float NO_WRAP = std::numeric_limits<float>::infinity();
    static constexpr float LINE_HEIGHT = 1.2f;  // ems, whatever the script

    // A stretch of a line in one typeface and colour.
    struct Run {
        std::string text;
        Typeface* face = nullptr;
        std::optional<Color> color;
        float x = 0;  // from the start of the line

        bool operator==(const Run&) const = default;
    };
    struct Line {
        size_t begin = 0, end = 0;  // bytes of the text, without the line feed
        float width = 0;            // without the spaces at which it was broken
        std::vector<Run> runs;
    };

    TextLayout() = default;
    TextLayout(std::string text, TextFormat format, float wrapWidth = NO_WRAP);

    // The largest whole size from `smallest` up to the format's at which the text fits the box, and no word is cut.
    static float BestSize(const std::string& text, TextFormat format, Vec2 box, float smallest, bool wrap = true);

    // As narrow as it can be without taking another line, so that no word is left alone on the last.
    static TextLayout Balanced(const std::string& text, const TextFormat& format, float widest);

    const std::string& Text() const { return _text; }
    const TextFormat& Format() const { return _format; }
    const Font& GetFont() const { return *_font; }  // of a layout that was given a text
    float WrapWidth() const { return _wrapWidth; }
    const std::vector<Line>& Lines() const { return _lines; }  // an empty text has one
    Vec2 Size() const { return _size; }                        // the preferred one
    std::string PlainText() const;                             // without tags

    // Where things lie when the text is aligned in `box`, which it may overflow. Offsets are bytes of the text.
    Rect Bounds(Rect box) const;
    Rect LineBounds(size_t line, Rect box) const;
    Rect Caret(size_t offset, Rect box) const;  // of no width, and as high as the line
    size_t OffsetAt(Vec2 point, Rect box) const;
    std::vector<Rect> Selection(size_t begin, size_t end, Rect box) const;  // one for each line

private:
    TextLayout Rewrapped(float size, float wrapWidth) const;
    void Wrap(float width);
    void AddParagraph(std::span<const Letter> letters, size_t end);
    void AddLine(std::span<const Letter> letters, size_t end, float width);
    std::span<const Letter> LettersOf(const Line& line, size_t before) const;
    std::vector<Run> RunsOf(std::span<const Letter> letters) const;
    float WidthOf(std::span<const Letter> letters) const;
    int Roughness() const;  // of its breaks to a reader
    size_t FittingCount(std::span<const Letter> word) const;
    float CaretX(size_t line, size_t offset, Rect box) const;

    std::string _text;
    TextFormat _format;
    Asset<Font> _font;
    float _wrapWidth = NO_WRAP;
    std::vector<Line> _lines{1};
    Vec2 _size;
    std::vector<Letter> _letters;
    bool _cutsWord = false;
};
