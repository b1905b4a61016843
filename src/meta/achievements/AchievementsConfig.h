#pragma once

#include "engine/scene/Component.h"
#include "meta/achievements/Achievement.h"

// The achievements of both editions, of which only the running edition's are at work.
class AchievementsConfig : public Component {
public:
    void Init();
    void LoadAchievements();  // from the selected slot

    Ref<Object> premiumAchievements, f2pAchievements;  // their holders
    std::vector<Ref<Achievement>> achievements;        // of this edition
    bool initialized = false;

    static void Describe(Class<AchievementsConfig>& table);
};
