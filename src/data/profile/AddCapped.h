#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

// A saved count can hold any number, so sums stop at the ends of the range in place of wrapping round.
inline void AddCapped(int& count, int amount) {
    using Limits = std::numeric_limits<int>;
    count = std::clamp<int64_t>(int64_t{count} + amount, Limits::min(), Limits::max());
}
