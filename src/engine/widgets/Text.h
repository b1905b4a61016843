#pragma once

#include "engine/text/Label.h"
#include "engine/widgets/Graphic.h"

// Writing in a rectangle. It lets the pointer through unless `takesPointers` is set.
class Text : public Graphic {
public:
    Text();

    const std::string& GetText() const { return _text; }
    void SetText(std::string text) { _text = std::move(text); }

    // Both are right in the call that set the text.
    float PreferredWidth() { return PreferredSize(0); }   // with no line broken
    float PreferredHeight() { return PreferredSize(1); }  // at the present width
    float PreferredSize(int axis) override;

    const TextLayout& ShownLayout();  // wrapped and shrunk for the rectangle as it is now
    TextFormat Format() const;

    Asset<Font> font;  // none: the default one
    float size = 36;
    FontStyle style = FontStyle::Normal;
    TextAlignment align = TextAlignment::Center;
    bool wrap = true;    // never in a rectangle without a width
    float shrinkTo = 0;  // the least size to which it shrinks to fit the rectangle; 0: it does not
    float lineSpacing = 1;
    bool colorTags = true;

    static void Describe(Class<Text>& table);

protected:
    void OnDisabled() override;
    void Draw(Painter& painter, Color shade) override;

private:
    const TextLayout& Unbroken();
    const TextLayout& Wrapped();
    const TextLayout& Kept(TextLayout& layout, const TextFormat& format, float wrapWidth) const;
    TextLayout Shrunk(TextFormat format, Vec2 box) const;
    float WrapWidth() const;

    std::string _text;
    TextLayout _unbroken, _wrapped, _shrunk;
    std::optional<std::pair<Vec2, float>> _shrunkFor;  // the rectangle's size, and the least size
    TextFormat _shrunkFrom;
    Label _label;
};
