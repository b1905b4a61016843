/*
 * Lists the fields of a booster and of its parameter changes for the engine's class table, and
 * tells whether a booster changes a given parameter.
 */
#include "data/records/BoosterData.h"

#include <algorithm>

#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"

void BoosterData::ParameterValuePair::Describe(Class<ParameterValuePair>& table) {
    table.Field<&ParameterValuePair::parameter>();
    table.Field<&ParameterValuePair::value>();
    table.Field<&ParameterValuePair::isMultiplier>();
}

void BoosterData::Describe(Class<BoosterData>& table) {
    table.Field<&BoosterData::id>();
    table.Field<&BoosterData::displayName>();
    table.Field<&BoosterData::description>();
    table.Field<&BoosterData::icon>();
    table.Field<&BoosterData::levelType>();
    table.Field<&BoosterData::duration>();
    table.Field<&BoosterData::cooldown>();
    // The field as stored, which may be empty; UnlockLevel() turns that into "0_0".
    table.Field<&BoosterData::unlockLevel>();
    table.Field<&BoosterData::parameterValuePairs>();
    table.Field<&BoosterData::countGainedOnUnlock>();
}

// Compares the parameter alone, whatever the value or multiplier flag. A booster without pairs
// gives false.
bool BoosterData::HasParam(Parameter parameter) const {
    return std::ranges::count(parameterValuePairs, parameter, &ParameterValuePair::parameter) > 0;
}
