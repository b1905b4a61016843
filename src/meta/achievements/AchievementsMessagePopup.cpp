#include "meta/achievements/AchievementsMessagePopup.h"

#include "engine/data/Class.h"

template class Registered<AchievementsMessagePopup>;
