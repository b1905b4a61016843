#pragma once

#include "core/M.h"
#include "data/profile/LevelData.h"

// The sum of what `amount` makes of each level's record. Counts that lag behind the saved results are raised to it.
inline int SumOfSavedLevels(auto amount) {
    int sum = 0;
    for (const auto& [id, level] : M::PP()->GetAllLevels()) sum += amount(id, *level);
    return sum;
}
