#pragma once

#include "data/records/BoosterData.h"
#include "data/records/UpgradeData.h"
#include "engine/scene/Component.h"

struct DailyTaskData;

// The times that no worksheet sets, and the upgrades, boosters and daily tasks that exist.
class BalanceConfig : public Component {
public:
    static const BalanceConfig* Current();  // that of the configuration scene, or none

    const UpgradeData* FindUpgrade(std::string_view kindId) const;
    const BoosterData* FindBooster(std::string_view boosterId) const;

    // All in seconds.
    float workTime = 0;  // of an operative at a station
    float serveTime = 0;
    float serveWithTextTime = 0;
    float checkoutTime = 0;
    float storyCustomerTableEatTime = 0;
    float boatAwayTime = 0;
    float afterConsumeAnimationTime = 2;
    float firstCustomerThinkTime = 0;
    float simpleServiceRenewDelay = 0;  // until a simple service is asked for again
    float serviceConsumeTime = 0;

    // A record whose file could not be read is an empty entry.
    std::vector<Asset<UpgradeData>> possibleUpgrades;
    std::vector<Asset<BoosterData>> boosterData;
    std::vector<Asset<DailyTaskData>> dailyTasks;

    static void Describe(Class<BalanceConfig>& table);
};
