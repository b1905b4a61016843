#pragma once

#include "data/language/LanguageManager.h"

class Image;
class ISkinableObject;

// Gives the image of its object the picture with the painted words of the current language.
class LanguageSpriteHandler : public Component {
public:
    void Init();
    void ChangeSprite();
    void SkinSprite();

    LanguageManager::LanguageSpriteType spriteType = LanguageManager::LanguageSpriteType::Logo;

    static void Describe(Class<LanguageSpriteHandler>& table);

private:
    void OnAfterFrame() override;

    Ref<ISkinableObject> _skinnable;  // when there is one, its skin decides
    Ref<Image> _image;
    Asset<Sprite> _originalSprite;
    bool _initialized = false;
};
