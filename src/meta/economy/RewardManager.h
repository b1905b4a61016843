#pragma once

#include "engine/scene/Component.h"

// Grants rewards, and shows them to the player.
class RewardManager : public Component {
public:
    void Init() {}
};
