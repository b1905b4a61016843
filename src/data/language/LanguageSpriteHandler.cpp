/*
 * Keeps one image on the picture that its type has in the current language. Setup waits for the
 * configuration, saves the image's own picture, registers for later changes and applies the
 * current one; an object with a skin has the skin applied instead.
 */
#include "data/language/LanguageSpriteHandler.h"

#include "core/M.h"
#include "data/language/LanguageConfig.h"
#include "engine/data/Class.h"
#include "engine/widgets/Image.h"
#include "ui/skins/ISkinableObject.h"

template class Registered<LanguageSpriteHandler>;

void LanguageSpriteHandler::Describe(Class<LanguageSpriteHandler>& table) {
    table.Field<&LanguageSpriteHandler::spriteType>();
}

void LanguageSpriteHandler::Init() {
    if (_initialized) return;
    _skinnable = object->Get<ISkinableObject>();
    _image = object->Get<Image>();
    if (_image) _originalSprite = _image->sprite;
    M::LGM()->RegisterSpriteHandler(this);
    ChangeSprite();
    _initialized = true;
}

void LanguageSpriteHandler::ChangeSprite() {
    if (_skinnable) return SkinSprite();
    Asset<Sprite> sprite = M::LGM()->GetSpriteByType(spriteType, C::LANGUAGE());
    // Going back to the saved picture keeps one of the previous language from staying on. With
    // neither, the image is left as it is.
    if (!sprite) sprite = _originalSprite;
    if (_image && sprite) _image->sprite = sprite;
}

void LanguageSpriteHandler::SkinSprite() { _skinnable->UIGameSkin(); }

void LanguageSpriteHandler::OnAfterFrame() {
    if (!_initialized && LanguageConfig::Current()) Init();
}
