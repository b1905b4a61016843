#include "engine/widgets/Text.h"

#include "engine/data/Class.h"
#include "engine/widgets/Outline.h"

template class Registered<Text>;

namespace {

constexpr float SLACK = .01f;  // a rectangle that was given the preferred size may miss it by rounding

}  // namespace

void Text::Describe(Class<Text>& table) {
    table.Base<Graphic>();
    table.Field("text", &Text::GetText, &Text::SetText);
    table.Field<&Text::font>();
    table.Field<&Text::size>();
    table.Field<&Text::style>();
    table.Field<&Text::align>();
    table.Field<&Text::wrap>();
    table.Field<&Text::shrinkTo>();
    table.Field<&Text::lineSpacing>();
    table.Field<&Text::colorTags>();
    table.Operation("SetText", &Text::SetText);
}

Text::Text() {
    color = Color::Hex(0x17344a);
    takesPointers = false;
}

float Text::PreferredSize(int axis) { return axis == 0 ? Unbroken().Size().x : Wrapped().Size().y; }

const TextLayout& Text::ShownLayout() {
    const TextLayout& full = Wrapped();
    const Vec2 box = object->Size() + Vec2{SLACK, SLACK};
    if (shrinkTo <= 0 || shrinkTo >= size || object->LocalRect().IsEmpty()) return full;
    if (&full == &_unbroken && full.Size().x <= box.x && full.Size().y <= box.y) return full;

    const bool stale =
        _shrunkFor != std::pair(box, shrinkTo) || _shrunkFrom != full.Format() || _shrunk.Text() != _text;
    if (!stale) return _shrunk;
    _shrunkFor = {box, shrinkTo};
    _shrunkFrom = full.Format();
    return _shrunk = Shrunk(_shrunkFrom, box);
}

// Where there is room for one line only, it becomes smaller rather than two.
TextLayout Text::Shrunk(TextFormat format, Vec2 box) const {
    const float full = format.size;
    if (box.y < 2 * full * TextLayout::LINE_HEIGHT) {
        format.size = TextLayout::BestSize(_text, format, box, shrinkTo, false);
        TextLayout oneLine(_text, format);
        if (oneLine.Size().x <= box.x) return oneLine;
        format.size = full;
    }
    format.size = TextLayout::BestSize(_text, format, box, shrinkTo, wrap);
    return TextLayout::Balanced(_text, format, WrapWidth());
}

TextFormat Text::Format() const { return {font, size, style, align, lineSpacing, colorTags}; }

void Text::OnDisabled() { _label.Release(); }

// The outline keeps its own colour, so the text's colour travels in the look and only the rest as a tint.
void Text::Draw(Painter& painter, Color shade) {
    if (_text.empty()) return;
    TextLook look{.color = color.WithAlpha(1)};
    if (const auto* outline = object->Get<Outline>(); outline && outline->IsEnabled()) {
        look.outlineColor = outline->color;
        look.outlineWidth = outline->width;
        look.shadowColor = outline->shadow == Vec2{} ? Color::CLEAR : outline->shadowColor;
        look.shadowOffset = outline->shadow;
    }
    _label.Draw(painter, ShownLayout(), object->LocalRect(), look, tint.WithAlpha(shade.a));
}

const TextLayout& Text::Unbroken() { return Kept(_unbroken, Format(), TextLayout::NO_WRAP); }

const TextLayout& Text::Wrapped() {
    const TextLayout& unbroken = Unbroken();
    return unbroken.Size().x <= WrapWidth() ? unbroken : Kept(_wrapped, unbroken.Format(), WrapWidth());
}

const TextLayout& Text::Kept(TextLayout& layout, const TextFormat& format, float wrapWidth) const {
    const bool measured = layout.Size() != Vec2{};
    if (!measured || layout.WrapWidth() != wrapWidth || layout.Format() != format || layout.Text() != _text)
        layout = TextLayout::Balanced(_text, format, wrapWidth);
    return layout;
}

float Text::WrapWidth() const { return wrap && object->Size().x > 0 ? object->Size().x + SLACK : TextLayout::NO_WRAP; }
