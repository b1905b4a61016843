#include "meta/achievements/StoryAchievement.h"

#include "engine/data/Class.h"

template class Registered<StoryAchievement>;
