#include "meta/economy/RewardManager.h"

#include "engine/data/Class.h"

template class Registered<RewardManager>;
