#pragma once

#include <cstdint>
#include <iterator>

// The game's one source of chance. Driven runs and tests seed it, so they repeat.
namespace Random {

void Seed(uint64_t seed);

float Value();                      // from 0 to 1, both possible
float Range(float from, float to);  // both ends possible
int Int(int from, int below);       // `from` when the range is empty

// One element of a list that is not empty.
auto& Pick(auto& list) { return list[Int(0, static_cast<int>(std::size(list)))]; }

}  // namespace Random
