#include "meta/achievements/AchievementsConfig.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/main/InGamePurchasesSheet.h"
#include "engine/data/Class.h"
#include "meta/economy/PurchaseManager.h"

template class Registered<AchievementsConfig>;

void AchievementsConfig::Describe(Class<AchievementsConfig>& table) {
    table.Field<&AchievementsConfig::premiumAchievements>();
    table.Field<&AchievementsConfig::f2pAchievements>();
}

std::vector<Ref<Achievement>> AchievementsConfig::OfThisEdition() const {
    Object* const holder = C::IF_ENABLE_FREE_TO_PLAY ? f2pAchievements : premiumAchievements;
    const auto found = (holder ? holder : object)->FindAllBelow<Achievement>();
    return std::vector<Ref<Achievement>>(found.begin(), found.end());
}

void AchievementsConfig::Init() {
    achievements = OfThisEdition();
    for (const Ref<Achievement>& achievement : achievements) achievement->Init();
    initialized = true;
}

void AchievementsConfig::LoadAchievements() {
    for (const Ref<Achievement>& achievement : achievements) achievement->Load();
}

// It may unlock dozens of stages, each of which would save.
void AchievementsConfig::FixAchievements() {
    M::PP()->SaveAsOne([this] {
        for (const Ref<Achievement>& achievement : achievements) achievement->Fix();
    });
}

OrderedMap<std::string, int> AchievementsConfig::GetAchievementRewards(int stageIndex) {
    const auto& sheet = M::MM()->inGamePurchasesSheet;
    const auto* const row = sheet ? sheet->rows.Find(Concat("achievement_reward_", stageIndex + 1)) : nullptr;
    if (!row || row->type != "achievement_reward") return {};
    return PurchaseManager::DecodeContentToString(row->content);
}
