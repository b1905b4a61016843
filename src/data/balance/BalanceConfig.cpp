#include "data/balance/BalanceConfig.h"

#include "core/M.h"
#include "core/config/ConfigManager.h"
#include "engine/data/Class.h"
#include "meta/daily/DailyTaskData.h"

template class Registered<BalanceConfig>;

namespace {

template <class Record>
const Record* FindById(const std::vector<Asset<Record>>& records, std::string_view id) {
    for (const Asset<Record>& record : records)
        if (record && record->id == id) return record.get();
    return nullptr;
}

}  // namespace

void BalanceConfig::Describe(Class<BalanceConfig>& table) {
    table.Field("workTime", &BalanceConfig::workTime);
    table.Field("serveTime", &BalanceConfig::serveTime);
    table.Field("serveWithTextTime", &BalanceConfig::serveWithTextTime);
    table.Field("checkoutTime", &BalanceConfig::checkoutTime);
    table.Field("storyCustomerTableEatTime", &BalanceConfig::storyCustomerTableEatTime);
    table.Field("boatAwayTime", &BalanceConfig::boatAwayTime);
    table.Field("afterConsumeAnimationTime", &BalanceConfig::afterConsumeAnimationTime);
    table.Field("firstCustomerThinkTime", &BalanceConfig::firstCustomerThinkTime);
    table.Field("simpleServiceRenewDelay", &BalanceConfig::simpleServiceRenewDelay);
    table.Field("serviceConsumeTime", &BalanceConfig::serviceConsumeTime);
    table.Field("possibleUpgrades", &BalanceConfig::possibleUpgrades);
    table.Field("boosterData", &BalanceConfig::boosterData);
    table.Field("dailyTasks", &BalanceConfig::dailyTasks);
}

const BalanceConfig* BalanceConfig::Current() { return M::CFG() ? M::CFG()->balanceConfig.Get() : nullptr; }

const UpgradeData* BalanceConfig::FindUpgrade(std::string_view kindId) const {
    return FindById(possibleUpgrades, kindId);
}

const BoosterData* BalanceConfig::FindBooster(std::string_view boosterId) const {
    return FindById(boosterData, boosterId);
}
