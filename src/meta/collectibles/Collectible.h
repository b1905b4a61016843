#pragma once

#include "engine/scene/Component.h"

// A keepsake that the player can buy.
class Collectible : public Component {
public:
    const std::string& CollectibleName() const { return collectibleName; }

    std::string collectibleName;
};
