/*
 * Turns a balance parameter into text through the name of its enum value.
 */
#include "data/records/ModifierData.h"

#include "engine/base/Enum.h"

std::string ModifierData::GetParameterStringValue(Parameter parameter) { return std::string(EnumName(parameter)); }
