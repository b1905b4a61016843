/*
 * Picks the language to start with and the font for a language, from settings made in the
 * configuration scene. The configured default applies unless an Android build recognises the
 * device's culture name as one of the offered languages; Chinese is matched by prefix, the rest by
 * the part before the hyphen.
 */
#include "data/language/LanguageConfig.h"

#include <algorithm>

#include "core/M.h"
#include "core/config/ConfigManager.h"
#include "engine/data/Class.h"
#include "engine/device/Device.h"

template class Registered<LanguageConfig>;

namespace {

#ifdef __ANDROID__
constexpr bool IS_PHONE = true;
#else
constexpr bool IS_PHONE = false;
#endif

// Chinese goes by its script or region; without either it names no language.
constexpr std::pair<std::string_view, C::SupportedLanguages> CHINESE[] = {
    {"zh-Hans", C::SupportedLanguages::zhHans}, {"zh-CN", C::SupportedLanguages::zhHans},
    {"zh-SG", C::SupportedLanguages::zhHans},   {"zh-Hant", C::SupportedLanguages::zhHant},
    {"zh-TW", C::SupportedLanguages::zhHant},   {"zh-HK", C::SupportedLanguages::zhHant},
};

std::optional<C::SupportedLanguages> LanguageOf(std::string_view culture) {
    for (const auto& [prefix, language] : CHINESE)
        if (culture.starts_with(prefix)) return language;
    // Without a hyphen, find gives npos and the whole name is taken, so "en-US" and "en" both
    // parse as "en".
    return ParseEnum<C::SupportedLanguages>(culture.substr(0, culture.find('-')));
}

}  // namespace

void LanguageConfig::LanguageFont::Describe(Class<LanguageFont>& table) {
    table.Field<&LanguageFont::language>();
    table.Field<&LanguageFont::fontName>();
}

void LanguageConfig::Describe(Class<LanguageConfig>& table) {
    table.Field<&LanguageConfig::langDocument>();
    table.Field<&LanguageConfig::commonLangDocument>();
    table.Field<&LanguageConfig::supportedLanguages>();
    table.Field<&LanguageConfig::useSystemLangOnMobile>();
    table.Field<&LanguageConfig::defaultLanguage>();
    table.Field<&LanguageConfig::languageFonts>();
}

// Null until the configuration is there; the font and sprite handlers poll this before they set
// themselves up.
const LanguageConfig* LanguageConfig::Current() { return M::CFG() ? M::CFG()->languageConfig.Get() : nullptr; }

std::string LanguageConfig::GetFontNameByLanguage(C::SupportedLanguages language) const {
    // With two entries for one language the first wins; without one the name is empty.
    const auto found = std::ranges::find(languageFonts, language, &LanguageFont::language);
    return found == languageFonts.end() ? "" : found->fontName;
}

C::SupportedLanguages LanguageConfig::DefaultLanguage() const {
    if (!IS_PHONE || !useSystemLangOnMobile) return defaultLanguage;
    const auto system = LanguageOf(Device::CultureName());
    // A system language that is recognised but not offered also falls back to the configured one.
    return system && std::ranges::count(supportedLanguages, *system) ? *system : defaultLanguage;
}
