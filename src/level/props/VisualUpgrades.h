#pragma once

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Sprite;

// Shows how far an upgrade is bought: by another picture of its object, or by more pictures in front of it. The
// location's root has to list it.
class VisualUpgrades : public Component {
public:
    enum class VisualUpgradeMethod { OverrideSprite, AddNewSprites };
    using Sprites = std::vector<Asset<Sprite>>;

    // Levels count from 0.
    void Apply(int level);
    const Sprites& GetSpritesForLevel(int level) const;  // empty for a level that there is not

    std::string upgradeUniqueId;
    int levelToShowOnPremium = 3;  // from 1; 0 shows nothing
    VisualUpgradeMethod visualUpgradeMethod = VisualUpgradeMethod::OverrideSprite;
    Sprites spritesForLevel1, spritesForLevel2, spritesForLevel3;

    static void Describe(Class<VisualUpgrades>& table);

private:
    void OverrideSprite(const Asset<Sprite>& sprite);
    void AddNewSprites(const Sprites& sprites);
};
