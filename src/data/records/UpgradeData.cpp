#include "data/records/UpgradeData.h"

#include <algorithm>

#include "engine/data/Class.h"

void UpgradeLevelData::ParameterType::Describe(Class<ParameterType>& table) {
    table.Field("parameter", &ParameterType::parameter);
    table.Field("isMultiplier", &ParameterType::isMultiplier);
}

void UpgradeLevelData::Describe(Class<UpgradeLevelData>& table) {
    table.Field("parameters", &UpgradeLevelData::parameters);
}

void UpgradeData::Describe(Class<UpgradeData>& table) {
    table.Field("id", &UpgradeData::id);
    table.Field("blockOnPremium", &UpgradeData::blockOnPremium);
    table.Field("levels", &UpgradeData::levels);
}

bool UpgradeLevelData::HasParam(Parameter parameter) const {
    return std::ranges::count(parameters, parameter, &ParameterType::parameter) > 0;
}

bool UpgradeData::AnyLevelHasParam(Parameter parameter) const {
    return std::ranges::any_of(levels, [&](const UpgradeLevelData& level) { return level.HasParam(parameter); });
}
