#pragma once

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Sprite;

// A keepsake that the player can buy. Its object's name is its key in the profile.
class Collectible : public Component {
public:
    const std::string& CollectibleName() const { return collectibleName; }
    bool RequiredLevelComplete() const;
    bool IsAffordable() const;
    bool CanBePurchased() const { return IsAffordable() && RequiredLevelComplete(); }
    bool Purchased() const;

    std::string collectibleName, collectibleDescription;  // text ids
    int price = 0;                                        // in diamonds
    std::string requiredLevel;                            // to be completed first; empty: none
    Asset<Sprite> purchaseImage;

    static void Describe(Class<Collectible>& table);
};
