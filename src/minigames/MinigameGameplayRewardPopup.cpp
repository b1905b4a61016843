#include "minigames/MinigameGameplayRewardPopup.h"

#include "engine/data/Class.h"

template class Registered<MinigameGameplayRewardPopup>;
