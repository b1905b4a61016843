#pragma once

#include "core/C.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Font;
class LanguageFontHandler;
class LanguageSpriteHandler;
class Sprite;

// Chooses the language at start-up, and gives labels and images the font and the pictures of the current one.
class LanguageManager : public Component {
public:
    enum class LanguageSpriteType { Logo, LastCustomer, LevelComplete, LevelCompleteGlow };

    void Init();
    bool Initialized() const { return _initialized; }
    static void SetLanguageDependsOnPublishingManager();  // takes the stored language again

    // Among the pictures of the current language, whatever the letter case; none when there is no such picture.
    Asset<Sprite> GetSpriteByName(std::string_view name) const;
    Asset<Sprite> GetSpriteByType(LanguageSpriteType type, C::SupportedLanguages language) const;
    static std::string LanguageSpriteTypeToSpriteName(LanguageSpriteType type, std::string_view languageName);

    void RegisterFontHandler(LanguageFontHandler* handler);
    void RegisterSpriteHandler(LanguageSpriteHandler* handler);
    void ChangeLanguageSprites();
    void ChangeLanguageFont(C::SupportedLanguages language);

    Asset<Font> languageFont;  // none: labels keep their own
    std::vector<Asset<Sprite>> languageSprites;

private:
    void OnLanguageChanged(C::SupportedLanguages oldLanguage, C::SupportedLanguages newLanguage);
    Routine SetLanguageAssets(C::SupportedLanguages language);

    bool _initialized = false;
    RoutineHandle _loading;
    std::vector<Ref<LanguageSpriteHandler>> _spriteHandlers;
    std::vector<Ref<LanguageFontHandler>> _fontHandlers;
};
