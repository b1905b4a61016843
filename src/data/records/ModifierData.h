#pragma once

#include <string>

#include "data/balance/Parameter.h"

// A record that changes balance parameters.
struct ModifierData {
    virtual ~ModifierData() = default;

    virtual bool HasParam(Parameter parameter) const = 0;

    static std::string GetParameterStringValue(Parameter parameter);
};
