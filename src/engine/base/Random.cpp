/*
 * Draws every number from one shared generator, with floats and ranges built on the integer draw.
 */
#include "engine/base/Random.h"

#include <random>

#include "engine/base/Math.h"

namespace Random {
namespace {

std::mt19937_64 generator{std::random_device{}()};

}  // namespace

void Seed(uint64_t seed) { generator.seed(seed); }

float Value() {
    constexpr int STEPS = 1 << 24;
    // `Int` excludes its upper bound, so one more lets the result reach 1.
    return static_cast<float>(Int(0, STEPS + 1)) / STEPS;
}

float Range(float from, float to) { return Lerp(from, to, Value()); }

int Int(int from, int below) { return from < below ? std::uniform_int_distribution(from, below - 1)(generator) : from; }

}  // namespace Random
