/*
 * Registers the menu class, which takes all its behaviour from `Menu`.
 */
#include "meta/achievements/StoryAchievementsMenu.h"

#include "engine/data/Class.h"

template class Registered<StoryAchievementsMenu>;
