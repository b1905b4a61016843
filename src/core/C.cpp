/*
 * Holds the state behind the game's switches and its language, and passes small requests on to the
 * managers. The language lives in one variable here: `SetLanguage` changes it, stores its code and
 * tells the language manager. A live switch works on the main configuration when there is one and
 * on its own flag until then.
 */
#include "core/C.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/ConfigManager.h"
#include "core/config/IPublishingManager.h"
#include "core/config/MainConfig.h"
#include "data/language/LangManager.h"
#include "data/language/LanguageConfig.h"
#include "data/profile/KeyStoreX.h"
#include "engine/base/Enum.h"
#include "engine/base/Strings.h"
#include "engine/device/Device.h"
#include "engine/files/Store.h"

namespace C {

namespace {

SupportedLanguages currentLanguage = SupportedLanguages::en;

// Only the part before the first hyphen counts: "de-AT" is looked up as "de". A device set to
// "zh-TW" finds nothing, as no enumerator is called plain "zh".
std::optional<SupportedLanguages> OfferedLanguageOfDevice() {
    const auto config = M::CFG();
    if (!config || !config->languageConfig) return {};
    const std::string deviceLanguage = Split(Device::CultureName(), '-').front();
    for (const SupportedLanguages offered : config->languageConfig->supportedLanguages)
        if (EnumName(offered) == deviceLanguage) return offered;
    return {};
}

}  // namespace

// `constinit` demands constant initialisation, so start-up code in other files cannot meet a
// switch that is not built yet.
constinit LiveSwitch IF_DEBUG_MODE(&MainConfig::debugMode);
constinit LiveSwitch IF_ONLINE_MODE(&MainConfig::onlineMode);

LiveSwitch::operator bool() const { return MainManager::Config ? *MainManager::Config.*_field : _own; }

LiveSwitch& LiveSwitch::operator=(bool on) {
    // The own flag is written even when a configuration exists, so the value set here still holds
    // without one.
    _own = on;
    if (MainManager::Config) *MainManager::Config.*_field = on;
    return *this;
}

void Reset() {
    IF_ENABLE_ACHIEVEMENTS = IF_ENABLE_COLLECTIBLES = IF_ENABLE_SCENE_PREVIEW = IF_ENABLE_FREE_TO_PLAY = false;
    IF_SHOW_ENVIRONMENT = IF_SHOW_TRANSLATION = IF_SHOW_MISSING_TRANSLATION = false;
    COLLECTIBLES_REQUIRED_LEVEL = MISSING_TRANSLATION_SIGN = TRANSLATION_SIGN = "";
    LOADING_SCREEN_MIN_TIME = 0;
    // Assigning a live switch also changes the field of a loaded configuration, unlike the plain
    // variables above.
    IF_DEBUG_MODE = false;
    IF_ONLINE_MODE = false;
    // Only the variable is reset; the stored code stays and the language manager is not told.
    currentLanguage = SupportedLanguages::en;
}

SupportedLanguages LANGUAGE() { return currentLanguage; }

void SetLanguage(SupportedLanguages language) {
    M::LANG()->isReloadingLanguage = true;
    // From here on `LANGUAGE` answers with the new language, so whatever `ChangeLanguage` runs
    // already sees it; the old one is kept to be passed along.
    const SupportedLanguages oldLanguage = std::exchange(currentLanguage, language);
    Store::SetText(LANGUAGE_KEY, GetLanguageName(language));
    M::LANG()->ChangeLanguage(oldLanguage, language);
}

std::string GetLanguageName(SupportedLanguages language) {
    // The enumerators cannot contain a hyphen, so these two codes are spelt out.
    if (language == SupportedLanguages::zhHant) return "zh-Hant";
    if (language == SupportedLanguages::zhHans) return "zh-Hans";
    const std::string_view name = EnumName(language);
    return name.empty() ? ToText(static_cast<int>(language)) : std::string(name);
}

SupportedLanguages GetLanguageByName(std::string_view code) {
    for (const EnumEntry& entry : EnumEntries<SupportedLanguages>()) {
        const SupportedLanguages language{entry.value};
        // Comparing through `GetLanguageName` finds the codes that `SetLanguage` stores, hyphens
        // included. The match is exact, so "EN" ends in the fallback below.
        if (GetLanguageName(language) == code) return language;
    }
    return OfferedLanguageOfDevice().value_or(SupportedLanguages::en);
}

bool PRIVACY_POLICY_ACCEPTED() {
    // The stored answer is read only when the publisher requires a policy. The configuration must
    // be loaded.
    return !M::CFG()->publishingManager->IfRequirePrivacyPolicy() || GetBoolKeyStore(PRIVACY_POLICY_KEY);
}

void SetPrivacyPolicyAccepted(bool accepted) { SetBoolKeyStore(PRIVACY_POLICY_KEY, accepted); }

bool GetBoolKeyStore(std::string_view key) { return KeyStoreX::GetBool(key); }
void SetBoolKeyStore(std::string_view key, bool value) { KeyStoreX::SetBool(key, value); }

void EscapeContent() { M::MM()->EscapeContent(); }

std::string ConcatStrings(const std::vector<std::string>& strings) { return Join(strings, ""); }

}  // namespace C
