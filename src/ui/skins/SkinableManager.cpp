/*
 * Looks up the sprite, colour or animation frames for a skin type. The lookups walk the list from
 * Skins(), where the location skin stands before the game skin, with the default maps as the
 * fallback. For sprites and colours the search goes by the change flags, so a record that lacks
 * the wanted part doesn't block the next skin.
 */
#include "ui/skins/SkinableManager.h"

#include "engine/data/Class.h"
#include "ui/skins/ISkinableObject.h"
#include "ui/skins/UILocationConfig.h"

template class Registered<SkinableManager>;

void SkinableManager::Describe(Class<SkinableManager>& table) {
    table.Field<&SkinableManager::locationSkin>();
    table.Field<&SkinableManager::defaultImages>();
    table.Field<&SkinableManager::defaultAnimations>();
    table.Field<&SkinableManager::transparentSprite>();
}

Asset<Sprite> SkinableManager::GetImage(Root::ImageSkinType type, bool* changeSprite) const {
    Root::ImageSkin found = DefaultImage(type);
    // The first record flagged with a sprite is kept, since its own flag then fails the test for
    // later skins.
    for (UIConfig* skin : Skins())
        if (const auto record = skin->GetSkin(type); record && record->changeSprite && !found.changeSprite)
            found = *record;
    if (changeSprite) *changeSprite = found.changeSprite;
    if (!found.sprite) return nullptr;
    // The border is cleared on a copy, so the sprite held by the skin or the defaults keeps its
    // own.
    Asset<Sprite> sprite = found.sprite->Copy();
    sprite->border = {};
    return sprite;
}

Color SkinableManager::GetColor(Root::ImageSkinType type, bool* changeColor) const {
    std::shared_ptr<Root::ImageSkin> record;
    for (UIConfig* skin : Skins())
        if (!record || !record->changeColor) record = skin->GetSkin(type);
    if (changeColor) *changeColor = !record || record->changeColor;
    return record && record->changeColor ? record->color : DefaultImage(type).color;
}

const Root::AnimationSkin* SkinableManager::GetAnimationFrames(Root::AnimationSkinType type) const {
    // The raw pointer doesn't keep the frames alive, and it is null if neither a skin nor the map
    // has the type.
    for (UIConfig* skin : Skins())
        if (const auto frames = skin->GetSkin(type)) return frames.get();
    const auto found = defaultAnimations.find(type);
    return found != defaultAnimations.end() ? &found->second : nullptr;
}

void SkinableManager::AddSkinableObjectToControll(ISkinableObject* skinable) { _skinableObjects.push_back(skinable); }

std::vector<UIConfig*> SkinableManager::Skins() const {
    std::vector<UIConfig*> skins{locationSkin, gameSkin};
    // Absent skins are dropped here, so the callers can use the pointers unchecked.
    std::erase(skins, nullptr);
    return skins;
}

Root::ImageSkin SkinableManager::DefaultImage(Root::ImageSkinType type) const {
    const auto found = defaultImages.find(type);
    return found != defaultImages.end() ? found->second : Root::ImageSkin{};
}
