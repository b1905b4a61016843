/*
 * Finds sprites, fonts, templates and animator controllers, among the resources or in a package
 * opened for them. The coroutines answer through a set callback, because opening a package can
 * take several frames. The language and font loaders first move the package in use to a "previous"
 * field, so the assets still on show stay held until the matching unload method drops them.
 */
#include "core/MainManager.h"

#include "core/C.h"
#include "core/M.h"
#include "core/config/ConfigManager.h"
#include "core/delivery/ContentPackage.h"
#include "data/language/LanguageConfig.h"
#include "data/language/LanguageManager.h"
#include "engine/animators/AnimatorController.h"
#include "engine/base/Strings.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Template.h"
#include "engine/text/Font.h"
#include "world/actors/AnimatorConfig.h"

namespace {

constexpr auto LOCALIZATION_FOLDER = "Localization/";
constexpr auto ANIMATORS_PACKAGE = "ab_animators";

// The first path listed wins, and a folder without fonts gives null.
Asset<Font> FirstFontIn(const std::string& folder) {
    const auto paths = Resources::List<Font>(folder);
    return paths.empty() ? nullptr : Resources::Load<Font>(paths.front());
}

}  // namespace

// Each opens the package that its assets lie in, when there is one, and then looks for them among the resources.

Routine MainManager::GetLanguageSpritesCoroutine(std::string languageName,
                                                 std::function<void(std::vector<Asset<Sprite>>)> set) {
    const std::string code = ToLower(languageName);
    _previousLanguageContentPackage = _languageContentPackage;
    co_await OpenPackage("ab_language_" + code, &_languageContentPackage);
    set(Resources::LoadAll<Sprite>(LOCALIZATION_FOLDER + code));
}

Routine MainManager::GetLanguageFontCoroutine(C::SupportedLanguages language, std::function<void(Asset<Font>)> set) {
    const std::string fontName = M::CFG()->languageConfig->GetFontNameByLanguage(language);
    const std::string package = "ab_font_" + ToLower(fontName);
    _previousFontContentPackage = _fontContentPackage;
    // Languages can share a font. The package is then the same one, so the font already in use is
    // handed back and nothing is opened.
    if (_fontContentPackage && _fontContentPackage->name == package) {
        set(M::LGM()->languageFont);
        co_return;
    }
    // Needed for an empty font name: OpenPackage is skipped then, and the field would go on
    // holding the old font.
    _fontContentPackage = nullptr;
    if (!fontName.empty()) co_await OpenPackage(package, &_fontContentPackage);
    // With bundles on, no font name means no font. Without this test the search would run over the
    // whole localization folder, as it does when bundles are off.
    const bool hasNone = C::IF_LOAD_ASSETS_FROM_BUNDLES && fontName.empty();
    set(hasNone ? nullptr : FirstFontIn(LOCALIZATION_FOLDER + fontName));
}

Routine MainManager::LoadLevelMiniaturesCoroutine(std::function<void(std::vector<Asset<Sprite>>)> set) {
    co_await OpenPackage("ab_sceneminiatures", &_miniaturesContentPackage);
    set(Resources::LoadAll<Sprite>("SceneMiniatures"));
}

Routine MainManager::GetLoadingCharacterTemplate(std::function<void(Asset<Template>)> set) {
    // Held by this coroutine alone, so set runs while the package is still open.
    Package package;
    co_await OpenPackage("ab_loading", &package);
    const auto character = package ? GetAssetFromBundle<Template>(package, "loadingCharacter").second
                                   : Resources::Load<Template>("LoadingScreen/LoadingCharacter");
    // A template that isn't found leaves set uncalled, whereas the font loader passes null.
    if (character) set(character);
}

// Always the game's own copy, and within the call.
void MainManager::LoadAnimatorSkinsContentPackage() {
    if (!C::IF_LOAD_ASSETS_FROM_BUNDLES) return;
    _animatorSkinsContentPackage = ContentPackageRequest(C::CONTENT_PACKAGES_PATH() / ANIMATORS_PACKAGE).asset;
}

Asset<AnimatorController> MainManager::GetAnimatorController(Root::AnimatorSkinType skin) const {
    const auto& paths = M::CFG()->animatorConfig->animatorSkins;
    const auto found = paths.find(skin);
    return found == paths.end() ? nullptr : Resources::Load<AnimatorController>(found->second);
}
