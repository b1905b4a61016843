#include "core/MainManager.h"

#include "core/M.h"
#include "core/config/ConfigManager.h"
#include "core/delivery/AssetSource.h"
#include "data/language/LanguageConfig.h"
#include "engine/base/Strings.h"
#include "world/actors/AnimatorConfig.h"

namespace {

constexpr auto LOCALIZATION_FOLDER = "Localization/";

}  // namespace

Routine MainManager::GetLanguageSpritesCoroutine(std::string languageName,
                                                 std::function<void(std::vector<Asset<Sprite>>)> set) {
    const std::string code = ToLower(languageName);
    set(AssetSource::Current().LoadSprites({LOCALIZATION_FOLDER + code, "ab_language_" + code}));
    co_return;
}

Routine MainManager::GetLanguageFontCoroutine(C::SupportedLanguages language, std::function<void(Asset<Font>)> set) {
    const std::string fontName = M::CFG()->languageConfig->GetFontNameByLanguage(language);
    set(AssetSource::Current().LoadFirstFont({LOCALIZATION_FOLDER + fontName, "ab_font_" + ToLower(fontName)}));
    co_return;
}

Routine MainManager::LoadLevelMiniaturesCoroutine(std::function<void(std::vector<Asset<Sprite>>)> set) {
    set(AssetSource::Current().LoadSprites({"SceneMiniatures", "ab_sceneminiatures"}));
    co_return;
}

Routine MainManager::GetLoadingCharacterTemplate(std::function<void(Asset<Template>)> set) {
    const auto request = AssetSource::Current().RequestTemplate({"LoadingScreen/LoadingCharacter", "ab_loading"});
    if (request->asset) set(request->asset);
    co_return;
}

Asset<AnimatorController> MainManager::GetAnimatorController(Root::AnimatorSkinType skin) const {
    const auto& paths = M::CFG()->animatorConfig->animatorSkins;
    const auto found = paths.find(skin);
    if (found == paths.end()) return nullptr;
    return AssetSource::Current().LoadAnimatorController({found->second, "ab_animators"});
}

void MainManager::UnloadLanguageContentPackage() { Resources::ReleaseUnused(); }
void MainManager::UnloadFontContentPackage() { Resources::ReleaseUnused(); }
void MainManager::UnloadLevelMiniaturesContentPackage() { Resources::ReleaseUnused(); }
