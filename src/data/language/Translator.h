#pragma once

#include "core/C.h"
#include "engine/scene/Component.h"

class Text;

// Keeps the text of its object in the current language.
class Translator : public Component {
public:
    enum class Type {
        Static,   // translates once for each language, and lets others write afterwards
        Dynamic,  // translates again whenever the label shows anything else
    };

    void Init();
    void Translate();
    void Refresh() { Translate(); }

    Type type = Type::Static;
    std::string langKey;  // when empty, what the label says at first

    static void Describe(Class<Translator>& table);

private:
    void OnEnabled() override;
    void OnAfterFrame() override;
    void OnLanguageChanged(C::SupportedLanguages oldLanguage, C::SupportedLanguages newLanguage);

    Ref<Text> _label;
    std::string _lastTranslatedText;
    bool _isTranslated = false;
    bool _initialized = false;
};
