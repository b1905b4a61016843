/*
 * Describes the configuration's fields by name for the class table, and finds its upgrades and
 * boosters by their ids. Both searches share one walk through a list. Callers must expect null,
 * from Current as well as from a search.
 */
#include "data/balance/BalanceConfig.h"

#include "core/M.h"
#include "core/config/ConfigManager.h"
#include "engine/data/Class.h"
#include "meta/daily/DailyTaskData.h"

template class Registered<BalanceConfig>;

namespace {

template <class Record>
const Record* FindById(const std::vector<Asset<Record>>& records, std::string_view id) {
    // Empty entries are skipped, and of two records with the same id the first wins. The pointer
    // returned belongs to the list's asset, so it must not be kept longer than that.
    for (const Asset<Record>& record : records)
        if (record && record->id == id) return record.get();
    return nullptr;
}

}  // namespace

void BalanceConfig::Describe(Class<BalanceConfig>& table) {
    table.Field<&BalanceConfig::workTime>();
    table.Field<&BalanceConfig::serveTime>();
    table.Field<&BalanceConfig::serveWithTextTime>();
    table.Field<&BalanceConfig::checkoutTime>();
    table.Field<&BalanceConfig::storyCustomerTableEatTime>();
    table.Field<&BalanceConfig::boatAwayTime>();
    table.Field<&BalanceConfig::afterConsumeAnimationTime>();
    table.Field<&BalanceConfig::firstCustomerThinkTime>();
    table.Field<&BalanceConfig::simpleServiceRenewDelay>();
    table.Field<&BalanceConfig::serviceConsumeTime>();
    table.Field<&BalanceConfig::possibleUpgrades>();
    table.Field<&BalanceConfig::boosterData>();
    table.Field<&BalanceConfig::dailyTasks>();
}

// Fetched anew on each call, so a configuration that comes or goes later is noticed.
const BalanceConfig* BalanceConfig::Current() { return M::CFG() ? M::CFG()->balanceConfig.Get() : nullptr; }

const UpgradeData* BalanceConfig::FindUpgrade(std::string_view kindId) const {
    return FindById(possibleUpgrades, kindId);
}

const BoosterData* BalanceConfig::FindBooster(std::string_view boosterId) const {
    return FindById(boosterData, boosterId);
}
