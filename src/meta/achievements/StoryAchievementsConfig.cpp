#include "meta/achievements/StoryAchievementsConfig.h"

#include "engine/data/Class.h"

template class Registered<StoryAchievementsConfig>;

void StoryAchievementsConfig::Init() {
    const auto found = object->FindAllBelow<StoryAchievement>();
    storyAchievements.assign(found.begin(), found.end());
    initialized = true;
}

void StoryAchievementsConfig::LoadAchievements() {
    for (const Ref<StoryAchievement>& achievement : storyAchievements) achievement->Load();
}
