/*
 * Swaps a key for its text in the current language and shows it on the label. Init finds the label
 * and subscribes, and Translate does the lookup, called on enabling, after a frame or on a change
 * of language.
 */
#include "data/language/Translator.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "data/language/LangManager.h"
#include "engine/data/Class.h"
#include "engine/widgets/Text.h"
#include "ui/UIManager.h"

template class Registered<Translator>;

void Translator::Describe(Class<Translator>& table) {
    table.Field<&Translator::type>();
    table.Field<&Translator::langKey>();
    table.Operation("Refresh", &Translator::Refresh);
}

void Translator::Init() {
    if (_initialized) return;
    _label = object->Get<Text>();
    // Without the event manager _initialized stays false, so a later call tries again.
    if (!M::EM()) return;
    M::EM()->LanguageChanged.Subscribe(this, &Translator::OnLanguageChanged);
    _initialized = true;
}

void Translator::Translate() {
    Init();
    if (!_label || !M::LANG()) return;
    // The first text becomes the key for good, so later languages are looked up by it and not by
    // an earlier translation.
    if (langKey.empty()) langKey = _label->GetText();
    if (langKey.empty()) return;
    auto [text, found] = M::LANG()->Lookup(langKey);
    if (found || text != langKey) _label->SetText(text);
    _lastTranslatedText = std::move(text);
    _isTranslated = found;
}

void Translator::OnEnabled() {
    Init();
    if (type == Type::Dynamic) Translate();
}

// A key without a text is tried again in every frame: the tables may be still on their way.
void Translator::OnAfterFrame() {
    if (!_label || !M::UI() || !M::UI()->Initialized()) return;
    if (!_isTranslated || (type == Type::Dynamic && _label->GetText() != _lastTranslatedText)) Translate();
}

void Translator::OnLanguageChanged(C::SupportedLanguages oldLanguage, C::SupportedLanguages newLanguage) {
    if (oldLanguage != newLanguage) Translate();
}
