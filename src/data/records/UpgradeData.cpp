/*
 * Describes upgrades to the engine's class table at three depths: the upgrade, its levels and the
 * parameters of a level. A question about a whole upgrade is passed down to its levels.
 */
#include "data/records/UpgradeData.h"

#include <algorithm>

#include "engine/data/Class.h"

void UpgradeLevelData::ParameterType::Describe(Class<ParameterType>& table) {
    table.Field<&ParameterType::parameter>();
    table.Field<&ParameterType::isMultiplier>();
}

void UpgradeLevelData::Describe(Class<UpgradeLevelData>& table) { table.Field<&UpgradeLevelData::parameters>(); }

void UpgradeData::Describe(Class<UpgradeData>& table) {
    table.Field<&UpgradeData::id>();
    table.Field<&UpgradeData::blockOnPremium>();
    table.Field<&UpgradeData::levels>();
}

// The multiplier flag plays no part in the match.
bool UpgradeLevelData::HasParam(Parameter parameter) const {
    return std::ranges::count(parameters, parameter, &ParameterType::parameter) > 0;
}

// Stops at the first level that has the parameter; an upgrade without levels gives false.
bool UpgradeData::AnyLevelHasParam(Parameter parameter) const {
    return std::ranges::any_of(levels, [&](const UpgradeLevelData& level) { return level.HasParam(parameter); });
}
