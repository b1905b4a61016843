#include "meta/achievements/StoryAchievementsConfig.h"

#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"

template class Registered<StoryAchievementsConfig>;

void StoryAchievementsConfig::Init() {
    const auto found = object->FindAllBelow<StoryAchievement>();
    storyAchievements.assign(found.begin(), found.end());
    for (const Ref<StoryAchievement>& achievement : storyAchievements) achievement->Init();
    initialized = true;
}

void StoryAchievementsConfig::LoadAchievements() {
    for (const Ref<StoryAchievement>& achievement : storyAchievements) {
        const std::string& type = achievement->type;
        achievement->LoadState(M::PP()->GetAchievements().Get(type), M::PP()->GetSeenAchievements(true).Contains(type));
    }
}
