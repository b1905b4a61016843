/*
 * Ties a text to the language system through a Translator on the same object, and copies skins
 * onto it. SetKey and OnCreated both end in Translate, which hands the key to that component. An
 * empty key means that the text stands as it is.
 */
#include "ui/widgets/Text.h"

#include "core/M.h"
#include "data/language/LangManager.h"
#include "data/language/Translator.h"
#include "engine/data/Class.h"
#include "engine/widgets/Outline.h"
#include "engine/widgets/layout/ContentFit.h"
#include "ui/skins/Skins.h"

template class Registered<Root::Text>;

namespace Root {

void Text::Describe(Class<Text>& table) {
    table.Base<::Text>();
    table.Field<&Text::key>();
}

void Text::SetKey(std::string keyOrText) {
    // The key is copied here, before the move below takes the argument's content.
    key = M::LANG()->Lookup(keyOrText).found ? keyOrText : "";
    SetText(std::move(keyOrText));
    if (!key.empty()) return Translate();
    // A translator kept from an earlier key still holds that key, so it goes when plain text takes
    // over.
    if (auto* translator = object->Get<Translator>()) translator->Destroy();
}

void Text::UISkin(const TextSkin& skin) {
    if (skin.textFont) font = skin.textFont;
    if (skin.changeSize) size = skin.textSize;
    if (skin.changeStyle) style = skin.style;
    if (skin.changeColor) color = skin.textColor;
    if (skin.changeOutline) SkinOutline(skin);
}

void Text::FitSize() { object->GetOrAdd<ContentFit>()->height = true; }

void Text::OnCreated() {
    ::Text::OnCreated();
    if (!key.empty()) Translate();
}

void Text::Translate() {
    auto* const translator = object->GetOrAdd<Translator>();
    translator->langKey = key;
    translator->Translate();
}

void Text::SkinOutline(const TextSkin& skin) {
    const bool wanted = (skin.outlineWidth > 0 || skin.shadow != Vec2{}) && skin.outlineColor.a != 0;
    // A text that has no outline and needs none gains no component; an existing one is switched
    // off below.
    if (!wanted && !object->Get<Outline>()) return;
    auto* const outline = object->GetOrAdd<Outline>();
    outline->SetEnabled(wanted);
    outline->color = skin.outlineColor;
    outline->width = skin.outlineWidth;
    outline->shadow = skin.shadow;
    outline->shadowColor = skin.shadowColor;
}

}  // namespace Root
