/*
 * Keeps one label in the font, size and style of the current language. Setup saves the label's own
 * look, registers with the language manager and applies the language at once; later changes arrive
 * from the manager through ChangeFont. Where the object has a skin, the skin is applied again and
 * the label is not touched here.
 */
#include "data/language/LanguageFontHandler.h"

#include <algorithm>

#include "core/M.h"
#include "data/language/LanguageConfig.h"
#include "data/language/LanguageManager.h"
#include "engine/data/Class.h"
#include "engine/widgets/Text.h"
#include "ui/skins/ISkinableObject.h"

template class Registered<LanguageFontHandler>;

void LanguageFontHandler::FontSizeOverride::Describe(Class<FontSizeOverride>& table) {
    table.Field<&FontSizeOverride::language>();
    table.Field<&FontSizeOverride::fontSize>();
    table.Field<&FontSizeOverride::style>();
}

void LanguageFontHandler::Describe(Class<LanguageFontHandler>& table) {
    table.Field<&LanguageFontHandler::fontSizes>();
}

void LanguageFontHandler::Init() {
    if (_initialized) return;
    _skinnable = object->Get<ISkinableObject>();
    _label = object->Get<Text>();
    // The saved look must be taken before ChangeFont writes to the label, or there would be
    // nothing to go back to.
    if (_label) {
        _originalFont = _label->font;
        _original = {.fontSize = _label->size, .style = _label->style};
    }
    M::LGM()->RegisterFontHandler(this);
    ChangeFont(C::LANGUAGE());
    _initialized = true;
}

void LanguageFontHandler::ChangeFont(C::SupportedLanguages language) {
    if (_skinnable) return SkinText();
    if (!_label) return;
    const Asset<Font>& font = M::LGM()->languageFont;
    _label->font = font ? font : _originalFont;
    // An override does not linger: a label of size 30 that one language sets to 24 is back at 30
    // for a language without an entry.
    _label->size = GetFontSize(language);
    _label->style = GetFontStyle(language);
}

void LanguageFontHandler::SkinText() { _skinnable->UIGameSkin(); }

float LanguageFontHandler::GetFontSize(C::SupportedLanguages language) const { return LookFor(language).fontSize; }
FontStyle LanguageFontHandler::GetFontStyle(C::SupportedLanguages language) const { return LookFor(language).style; }

// Labels of the first scene are there before the configuration, and wait for it.
void LanguageFontHandler::OnAfterFrame() {
    if (!_initialized && LanguageConfig::Current()) Init();
}

const LanguageFontHandler::FontSizeOverride& LanguageFontHandler::LookFor(C::SupportedLanguages language) const {
    // An override counts as a whole: an entry that gives just a size still brings its own style,
    // Normal by default.
    const auto found = std::ranges::find(fontSizes, language, &FontSizeOverride::language);
    return found == fontSizes.end() ? _original : *found;
}
