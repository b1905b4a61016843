#include "level/props/VisualUpgrades.h"

#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"

template class Registered<VisualUpgrades>;

void VisualUpgrades::Describe(Class<VisualUpgrades>& table) {
    table.Field<&VisualUpgrades::upgradeUniqueId>();
    table.Field<&VisualUpgrades::levelToShowOnPremium>();
    table.Field<&VisualUpgrades::visualUpgradeMethod>();
    table.Field<&VisualUpgrades::spritesForLevel1>();
    table.Field<&VisualUpgrades::spritesForLevel2>();
    table.Field<&VisualUpgrades::spritesForLevel3>();
}

const VisualUpgrades::Sprites& VisualUpgrades::GetSpritesForLevel(int level) const {
    static const Sprites NONE;
    const Sprites* const levels[] = {&spritesForLevel1, &spritesForLevel2, &spritesForLevel3};
    return level >= 0 && level < std::ssize(levels) ? *levels[level] : NONE;
}

void VisualUpgrades::Apply(int level) {
    const Sprites& sprites = GetSpritesForLevel(level);
    if (visualUpgradeMethod == VisualUpgradeMethod::AddNewSprites) return AddNewSprites(sprites);
    if (!sprites.empty() && sprites.front()) OverrideSprite(sprites.front());
}

void VisualUpgrades::OverrideSprite(const Asset<Sprite>& sprite) {
    if (auto* const picture = object->Get<SpriteRenderer>()) {
        picture->sprite = sprite;
        return;
    }
    DebugManager::LogError(Concat("Visual upgrade can't override sprite on ", object->name,
                                  " because it has no Sprite Renderer component."));
}

void VisualUpgrades::AddNewSprites(const Sprites& sprites) {
    constexpr float DEPTH_STEP = -.01f;  // each is drawn in front of the one before
    for (const Asset<Sprite>& sprite : sprites) {
        if (!sprite) continue;
        Object* const addition = Object::Create(Concat("Visual upgrade ", sprite->name), object);
        addition->Add<SpriteRenderer>()->sprite = sprite;
        addition->SetLocalPosition({0, 0, DEPTH_STEP * object->Children().size()});
    }
}
