#pragma once

#include "engine/scene/Component.h"
#include "meta/achievements/StoryAchievement.h"

// The story achievements, which lie below its object.
class StoryAchievementsConfig : public Component {
public:
    void Init();
    void LoadAchievements();  // from the selected slot

    StoryAchievement* Find(std::string_view title) const;  // the first of that title; may be none
    bool AllStoryAchievementsUnlocked() const;

    std::vector<Ref<StoryAchievement>> storyAchievements;
    bool initialized = false;
};
