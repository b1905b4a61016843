#include "meta/achievements/AchievementsPopup.h"

#include "engine/data/Class.h"

template class Registered<AchievementsPopup>;
