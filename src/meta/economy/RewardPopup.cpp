#include "meta/economy/RewardPopup.h"

#include "engine/data/Class.h"

template class Registered<RewardPopup>;
