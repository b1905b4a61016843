#pragma once

#include "engine/scene/Component.h"
#include "meta/achievements/Achievement.h"

// The achievements of this edition, which lie below its object.
class AchievementsConfig : public Component {
public:
    void Init();
    void LoadAchievements();  // from the selected slot

    std::vector<Ref<Achievement>> achievements;
    bool initialized = false;
};
