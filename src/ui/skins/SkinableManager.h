#pragma once

#include <map>

#include "ui/skins/Skins.h"

class ISkinableObject;
class UIConfig;
class UILocationConfig;

// Answers sprites, colours and frames by skin type: the location skin's, else the game skin's, else its own defaults.
class SkinableManager : public Component {
public:
    // A new sprite, without a border. The flag tells that a skin gave it.
    Asset<Sprite> GetImage(Root::ImageSkinType type, bool* changeSprite = nullptr) const;

    // White when nothing has the type. The flag is false only when the last skin asked has a record without a colour.
    Color GetColor(Root::ImageSkinType type, bool* changeColor = nullptr) const;

    const Root::AnimationSkin* GetAnimationFrames(Root::AnimationSkinType type) const;

    void AddSkinableObjectToControll(ISkinableObject* skinable);

    Ref<UIConfig> gameSkin;
    Ref<UILocationConfig> locationSkin;

    std::map<Root::ImageSkinType, Root::ImageSkin> defaultImages;
    std::map<Root::AnimationSkinType, Root::AnimationSkin> defaultAnimations;
    Asset<Sprite> transparentSprite;  // for empty inventory slots

    static void Describe(Class<SkinableManager>& table);

private:
    std::vector<UIConfig*> Skins() const;
    Root::ImageSkin DefaultImage(Root::ImageSkinType type) const;

    std::vector<Ref<ISkinableObject>> _skinableObjects;
};
