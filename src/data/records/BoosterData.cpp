#include "data/records/BoosterData.h"

#include <algorithm>

#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"

void BoosterData::ParameterValuePair::Describe(Class<ParameterValuePair>& table) {
    table.Field("parameter", &ParameterValuePair::parameter);
    table.Field("value", &ParameterValuePair::value);
    table.Field("isMultiplier", &ParameterValuePair::isMultiplier);
}

void BoosterData::Describe(Class<BoosterData>& table) {
    table.Field("id", &BoosterData::id);
    table.Field("displayName", &BoosterData::displayName);
    table.Field("description", &BoosterData::description);
    table.Field("icon", &BoosterData::icon);
    table.Field("levelType", &BoosterData::levelType);
    table.Field("duration", &BoosterData::duration);
    table.Field("cooldown", &BoosterData::cooldown);
    table.Field("unlockLevel", &BoosterData::unlockLevel);
    table.Field("parameterValuePairs", &BoosterData::parameterValuePairs);
    table.Field("countGainedOnUnlock", &BoosterData::countGainedOnUnlock);
}

bool BoosterData::HasParam(Parameter parameter) const {
    return std::ranges::count(parameterValuePairs, parameter, &ParameterValuePair::parameter) > 0;
}
