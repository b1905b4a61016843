#include "meta/achievements/AchievementsConfig.h"

#include "engine/data/Class.h"

template class Registered<AchievementsConfig>;

void AchievementsConfig::Init() {
    const auto found = object->FindAllBelow<Achievement>();
    achievements.assign(found.begin(), found.end());
    initialized = true;
}

void AchievementsConfig::LoadAchievements() {
    for (const Ref<Achievement>& achievement : achievements) achievement->Load();
}
