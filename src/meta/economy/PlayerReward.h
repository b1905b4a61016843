#pragma once

#include <string>

#include "engine/resources/Resources.h"

class Sprite;

enum class RewardType { None, VirtualCurrency, PremiumCurrency, Booster, InfiniteLife };

// Something that the player has been given: a line of the reward popup, and a flight to its counter.
struct PlayerReward {
    Asset<Sprite> rewardIcon;    // may be none
    std::string rewardQuantity;  // as it is shown: "500", "+2h"
    RewardType rewardType = RewardType::None;
};
