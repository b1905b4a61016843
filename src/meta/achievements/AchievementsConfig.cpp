#include "meta/achievements/AchievementsConfig.h"

#include "core/C.h"
#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"

template class Registered<AchievementsConfig>;

void AchievementsConfig::Describe(Class<AchievementsConfig>& table) {
    table.Field("premiumAchievements", &AchievementsConfig::premiumAchievements);
    table.Field("f2pAchievements", &AchievementsConfig::f2pAchievements);
}

void AchievementsConfig::Init() {
    Object* const own = C::IF_ENABLE_FREE_TO_PLAY ? f2pAchievements : premiumAchievements;
    const auto found = (own ? own : object)->FindAllBelow<Achievement>();
    achievements.assign(found.begin(), found.end());
    for (const Ref<Achievement>& achievement : achievements) achievement->Init();
    initialized = true;
}

void AchievementsConfig::LoadAchievements() {
    for (const Ref<Achievement>& achievement : achievements) {
        const std::string& type = achievement->type;
        achievement->LoadState(M::PP()->GetAchievements().Get(type), M::PP()->GetSeenAchievements(true).Contains(type));
    }
}
