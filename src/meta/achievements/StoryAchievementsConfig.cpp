#include "meta/achievements/StoryAchievementsConfig.h"

#include "engine/data/Class.h"

template class Registered<StoryAchievementsConfig>;

void StoryAchievementsConfig::Init() {
    const auto found = object->FindAllBelow<StoryAchievement>();
    storyAchievements.assign(found.begin(), found.end());
    for (const Ref<StoryAchievement>& achievement : storyAchievements) achievement->Init();
    initialized = true;
}

void StoryAchievementsConfig::LoadAchievements() {
    for (const Ref<StoryAchievement>& achievement : storyAchievements) achievement->Load();
}

StoryAchievement* StoryAchievementsConfig::Find(std::string_view title) const {
    const auto found = std::ranges::find_if(storyAchievements, [&](const StoryAchievement* achievement) {
        return achievement && achievement->title == title;
    });
    return found == storyAchievements.end() ? nullptr : found->Get();
}

bool StoryAchievementsConfig::AllStoryAchievementsUnlocked() const {
    return std::ranges::all_of(storyAchievements,
                               [](const StoryAchievement* achievement) { return achievement->Complete(); });
}
