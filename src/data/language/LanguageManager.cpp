/*
 * Sets the stored language at start-up and hands its font and pictures to the registered widgets.
 * The change comes back as an event, which starts a routine that loads the font, then the
 * pictures, and then has the handlers apply them. The handlers read languageFont and
 * languageSprites, so both must be filled before they are called.
 */
#include "data/language/LanguageManager.h"

#include <algorithm>

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "data/language/LanguageFontHandler.h"
#include "data/language/LanguageSpriteHandler.h"
#include "engine/data/Class.h"
#include "engine/files/Store.h"
#include "engine/graphics/Sprite.h"

template class Registered<LanguageManager>;

namespace {

using Type = LanguageManager::LanguageSpriteType;

// Goes before the language name: Logo with a language named "xx" gives "logo_xx". A type without a
// row would give an empty name.
constexpr std::pair<Type, std::string_view> SPRITE_PREFIXES[] = {
    {Type::Logo, "logo_"},
    {Type::LastCustomer, "last_customer_"},
    {Type::LevelComplete, "level_complete_"},
    {Type::LevelCompleteGlow, "level_complete_glow_"},
};

template <class Handler>
void Register(std::vector<Ref<Handler>>& handlers, Handler* handler) {
    // Handlers that are gone are dropped here, whenever another registers, so the lists do not
    // fill up with dead entries.
    std::erase_if(handlers, [&](const Ref<Handler>& known) { return !known; });
    if (std::ranges::find(handlers, handler, &Ref<Handler>::Get) == handlers.end()) handlers.push_back(handler);
}

}  // namespace

void LanguageManager::Init() {
    // Subscribed before the language is set, so that the change this sets off reaches
    // OnLanguageChanged.
    M::EM()->LanguageChanged.Subscribe(this, &LanguageManager::OnLanguageChanged);
    SetLanguageDependsOnPublishingManager();
    _initialized = true;
}

void LanguageManager::SetLanguageDependsOnPublishingManager() {
    C::SetLanguage(C::GetLanguageByName(Store::GetText(C::LANGUAGE_KEY)));
}

Asset<Sprite> LanguageManager::GetSpriteByName(std::string_view name) const {
    for (const Asset<Sprite>& sprite : languageSprites)
        if (EqualsIgnoringCase(sprite->name, name)) return sprite;
    return nullptr;
}

Asset<Sprite> LanguageManager::GetSpriteByType(LanguageSpriteType type, C::SupportedLanguages language) const {
    return GetSpriteByName(LanguageSpriteTypeToSpriteName(type, C::GetLanguageName(language)));
}

std::string LanguageManager::LanguageSpriteTypeToSpriteName(LanguageSpriteType type, std::string_view languageName) {
    for (const auto& [kind, prefix] : SPRITE_PREFIXES)
        if (kind == type) return Concat(prefix, languageName);
    return {};
}

void LanguageManager::RegisterFontHandler(LanguageFontHandler* handler) { Register(_fontHandlers, handler); }
void LanguageManager::RegisterSpriteHandler(LanguageSpriteHandler* handler) { Register(_spriteHandlers, handler); }

// These two walk a copy, since skinning a widget may make new handlers.
void LanguageManager::ChangeLanguageSprites() {
    // A handler made during the walk is not visited, but its Init applies the current picture
    // itself. One that goes away meanwhile tests false and is skipped.
    for (const auto& handler : std::vector(_spriteHandlers))
        if (handler) handler->ChangeSprite();
}

void LanguageManager::ChangeLanguageFont(C::SupportedLanguages language) {
    for (const auto& handler : std::vector(_fontHandlers))
        if (handler) handler->ChangeFont(language);
}

// Also for equal languages: that is how the first one gets its font.
void LanguageManager::OnLanguageChanged(C::SupportedLanguages, C::SupportedLanguages newLanguage) {
    // An unfinished load for an earlier language could otherwise end later and put its font and
    // pictures over the newer ones.
    _loading.Stop();
    _loading = StartRoutine(SetLanguageAssets(newLanguage));
}

Routine LanguageManager::SetLanguageAssets(C::SupportedLanguages language) {
    auto font = M::MM()->GetLanguageFontCoroutine(language, [this](Asset<Font> found) { languageFont = found; });
    co_await font;
    auto sprites = M::MM()->GetLanguageSpritesCoroutine(
        C::GetLanguageName(language), [this](std::vector<Asset<Sprite>> found) { languageSprites = std::move(found); });
    co_await sprites;
    co_await NextFrame();
    M::EM()->OnLanguageSpritesLoaded();
    co_await NextFrame();
    ChangeLanguageSprites();
    ChangeLanguageFont(language);
    // The packages are let go last, once the handlers have been given the new font and pictures.
    M::MM()->UnloadLanguageContentPackage();
    M::MM()->UnloadFontContentPackage();
}
