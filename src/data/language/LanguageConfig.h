#pragma once

#include "core/C.h"
#include "engine/scene/Component.h"

// Which languages the game offers, where their texts are, and which font each one needs.
class LanguageConfig : public Component {
public:
    struct LanguageFont {
        C::SupportedLanguages language{};
        std::string fontName;  // a folder below "Localization"

        static void Describe(Class<LanguageFont>& table);
    };

    static const LanguageConfig* Current();  // that of the configuration scene, or none

    std::string GetFontNameByLanguage(C::SupportedLanguages language) const;

    // On a phone the system's language, when that is wanted and offered.
    C::SupportedLanguages DefaultLanguage() const;

    std::string langDocument, commonLangDocument;  // each has one worksheet a language, named by its code
    std::vector<C::SupportedLanguages> supportedLanguages;
    bool useSystemLangOnMobile = true;
    C::SupportedLanguages defaultLanguage{};
    std::vector<LanguageFont> languageFonts;

    static void Describe(Class<LanguageConfig>& table);
};
