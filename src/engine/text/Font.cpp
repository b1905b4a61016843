/*
 * Chooses the typeface for a character: first from the families that the font names, in their
 * order, then from any installed one that has it. The faces found are kept for each style and
 * asked first the next time.
 */
#include "engine/text/Font.h"

#include "engine/data/Class.h"
#include "engine/text/Typeface.h"

namespace {

constexpr int BOLD_WEIGHT = 700;

}  // namespace

void Font::Describe(Class<Font>& table) {
    table.Field<&Font::family>();
    table.Field<&Font::weight>();
    table.Field<&Font::fallbacks>();
    table.Field<&Font::swell>();
}

Asset<Font> Font::Load(AssetFile file) {
    // Taken before the file is moved away.
    const std::string name = file.Name();
    auto font = LoadRecord<Font>(std::move(file));
    if (font) font->name = name;
    return font;
}

Asset<Font> Font::Default() {
    auto font = Resources::Load<Font>("Fonts/Body");
    return font ? font : std::make_shared<Font>();
}

Typeface* Font::FaceFor(char32_t character, FontStyle style) const {
    const bool italic = style == FontStyle::Italic || style == FontStyle::BoldItalic;
    const bool bold = style == FontStyle::Bold || style == FontStyle::BoldItalic;
    // Bold never makes a heavy font lighter: 400 becomes 700, but 900 stays.
    const int wanted = bold ? std::max(weight, BOLD_WEIGHT) : weight;

    std::vector<Typeface*>& faces = _faces[static_cast<int>(style)];
    // Filled at first use, so a later change of family, weight or fallbacks does not reach a style
    // that has its faces.
    if (faces.empty()) {
        for (size_t i = 0; i <= fallbacks.size(); ++i)
            if (Typeface* face = Typeface::OfFamily(i == 0 ? family : fallbacks[i - 1], wanted, italic))
                faces.push_back(face);
    }
    for (Typeface* face : faces)
        if (face->Has(character)) return face;
    // Added behind the named families, which keep their precedence for later characters.
    if (Typeface* other = Typeface::WithCharacter(character, wanted, italic)) return faces.emplace_back(other);
    // No face has the character, so the first one stands in for it.
    return faces.empty() ? Typeface::WithCharacter('?', wanted, italic) : faces.front();
}
