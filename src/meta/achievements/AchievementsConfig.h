#pragma once

#include "data/OrderedMap.h"
#include "engine/scene/Component.h"
#include "meta/achievements/Achievement.h"

// The achievements of both editions, of which only the running edition's are at work.
class AchievementsConfig : public Component {
public:
    void Init();
    void LoadAchievements();  // from the selected slot
    void FixAchievements();   // raises every count that lags behind the saved results

    std::vector<Ref<Achievement>> OfThisEdition() const;

    // Free-to-play: what claiming a stage pays, by currency code. There are rewards for the first three.
    static OrderedMap<std::string, int> GetAchievementRewards(int stageIndex);

    Ref<Object> premiumAchievements, f2pAchievements;  // their holders
    std::vector<Ref<Achievement>> achievements;        // those at work
    bool initialized = false;

    static void Describe(Class<AchievementsConfig>& table);
};
