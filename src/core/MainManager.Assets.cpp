#include "core/MainManager.h"

#include "core/C.h"
#include "core/M.h"
#include "core/config/ConfigManager.h"
#include "core/delivery/AssetSource.h"
#include "core/delivery/ContentPackage.h"
#include "data/language/LanguageConfig.h"
#include "data/language/LanguageManager.h"
#include "engine/base/Strings.h"
#include "world/actors/AnimatorConfig.h"

namespace {

constexpr auto LOCALIZATION_FOLDER = "Localization/";
constexpr auto ANIMATORS_PACKAGE = "ab_animators";

}  // namespace

Routine MainManager::GetLanguageSpritesCoroutine(std::string languageName,
                                                 std::function<void(std::vector<Asset<Sprite>>)> set) {
    const std::string code = ToLower(languageName);
    const AssetSource::Address address{LOCALIZATION_FOLDER + code, "ab_language_" + code};
    _previousLanguageContentPackage = _languageContentPackage;
    co_await OpenPackage(address.package, &_languageContentPackage);
    set(AssetSource::Current().LoadSprites(address));
}

Routine MainManager::GetLanguageFontCoroutine(C::SupportedLanguages language, std::function<void(Asset<Font>)> set) {
    const std::string fontName = M::CFG()->languageConfig->GetFontNameByLanguage(language);
    const AssetSource::Address address{LOCALIZATION_FOLDER + fontName, "ab_font_" + ToLower(fontName)};
    _previousFontContentPackage = _fontContentPackage;
    if (_fontContentPackage && _fontContentPackage->name == address.package) {
        set(M::LGM()->languageFont);
        co_return;
    }
    _fontContentPackage = nullptr;
    if (!fontName.empty()) co_await OpenPackage(address.package, &_fontContentPackage);
    set(AssetSource::Current().LoadFirstFont(address));
}

Routine MainManager::LoadLevelMiniaturesCoroutine(std::function<void(std::vector<Asset<Sprite>>)> set) {
    const AssetSource::Address address{"SceneMiniatures", "ab_sceneminiatures"};
    co_await OpenPackage(address.package, &_miniaturesContentPackage);
    set(AssetSource::Current().LoadSprites(address));
}

Routine MainManager::GetLoadingCharacterTemplate(std::function<void(Asset<Template>)> set) {
    const AssetSource::Address address{"LoadingScreen/LoadingCharacter", "ab_loading"};
    Package package;
    co_await OpenPackage(address.package, &package);
    if (const auto character = AssetSource::Current().RequestTemplate(address)->asset) set(character);
}

// Always the game's own copy, and within the call.
void MainManager::LoadAnimatorSkinsContentPackage() {
    _animatorSkinsContentPackage = ContentPackageRequest(C::CONTENT_PACKAGES_PATH() / ANIMATORS_PACKAGE).asset;
}

Asset<AnimatorController> MainManager::GetAnimatorController(Root::AnimatorSkinType skin) const {
    const auto& paths = M::CFG()->animatorConfig->animatorSkins;
    const auto found = paths.find(skin);
    if (found == paths.end()) return nullptr;
    return AssetSource::Current().LoadAnimatorController({found->second, ANIMATORS_PACKAGE});
}
