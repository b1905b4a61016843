#include "level/LevelManager.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/balance/BalanceManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/records/UpgradeData.h"
#include "data/sheets/main/UpgradesBalanceSheet.h"
#include "data/sheets/main/UpgradesSheet.h"
#include "level/Root.h"
#include "level/props/VisualUpgrades.h"
#include "world/stations/Stocker.h"

namespace {

// The value of one of the parameters of an upgrade's level; 0 when the worksheet has none.
float GetUpgradePower(const std::string& upgradeId, int level, size_t index) {
    const std::vector<std::string> values = M::MM()->upgradesBalanceSheet->GetUpgradeValuesForLevel(upgradeId, level);
    if (index >= values.size()) return 0;
    if (const auto power = ParseFloat(values[index])) return *power;
    DebugManager::LogError(
        Concat("Couldn't parse upgrade value from Balance Sheet of upgrade ", upgradeId, " (", values[index], ") ."));
    return 0;
}

bool IsUpgradable(const Root::Root* place, std::string_view name) {
    return place && std::ranges::any_of(place->objectsWithUpgrades,
                                        [&](const Object* listed) { return listed && listed->name == name; });
}

}  // namespace

void LevelManager::ApplyUpgrades(const OrderedMap<std::string, int>& upgrades) {
    const UpgradesSheet* const sheet = M::MM()->upgradesSheet.get();
    if (!sheet) return;
    BeforeUpgradesSetup();
    for (const auto& [uniqueId, level] : upgrades) {
        const UpgradesSheetData* const offer = sheet->GetUpgradeSheetData(uniqueId);
        const UpgradeData* const kind = offer ? offer->Kind() : nullptr;
        if (!kind || ParseInt(offer->locationNumber) != M::MM()->LocationNo()) continue;
        const bool hasEffect = C::IF_ENABLE_FREE_TO_PLAY || !kind->blockOnPremium;
        if (hasEffect && level >= 0 && level < std::ssize(kind->levels))
            ApplyUpgrade(*offer, kind->levels[level], level);
        ShowVisualUpgrades(uniqueId, level);
    }
}

// A stock whose restocking is for sale begins small, and is filled one by one.
void LevelManager::BeforeUpgradesSetup() const {
    if (!root) return;
    for (const Object* station : root->objectsWithUpgrades) {
        Stocker* const stocker = station ? station->Get<Stocker>() : nullptr;
        if (!stocker || !M::MM()->upgradesSheet->UpgradeExists(Parameter::restockerIncrement, station->name, levelId))
            continue;
        stocker->incrementValue = 1;
        stocker->initialCount = static_cast<int>(M::BM()->GetValue("upgradableStockerInitialCount", *station));
        stocker->SetCounter(stocker->initialCount);
        stocker->autoScheduleRestock = false;
    }
}

void LevelManager::ApplyUpgrade(const UpgradesSheetData& offer, const UpgradeLevelData& effects, int level) const {
    const std::vector<std::string>& affected = offer.GetAffectedObjects(level);
    for (size_t index = 0; index < effects.parameters.size(); ++index) {
        const auto& [parameter, isMultiplier] = effects.parameters[index];
        const std::string key = ModifierData::GetParameterStringValue(parameter);
        if (key.empty()) {
            DebugManager::LogError(
                Concat('(', offer.upgradeId, ") Upgrade couldn't recognise parameter ", static_cast<int>(parameter)));
            continue;
        }
        const float power = GetUpgradePower(offer.upgradeId, level, index);
        if (affected.empty()) M::BM()->AddModifierToAllObjects(key, power, isMultiplier);
        for (const std::string& name : affected)
            if (IsUpgradable(root, name))
                M::BM()->AddObjectModifier(BalanceManager::GetModifierName(key, name), power, isMultiplier);
    }
}

// In the premium edition each thing chooses its level; one without pictures for it follows the one before.
void LevelManager::ShowVisualUpgrades(std::string_view uniqueId, int level) const {
    if (!root) return;
    for (VisualUpgrades* look : root->objectsWithVisualUpgrades) {
        if (!look || look->upgradeUniqueId != uniqueId) continue;
        const int chosen = look->levelToShowOnPremium - 1;
        if (!C::IF_ENABLE_FREE_TO_PLAY && (chosen == -1 || !look->GetSpritesForLevel(chosen).empty())) level = chosen;
        look->Apply(level);
    }
}
