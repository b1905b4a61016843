#pragma once

#include <cstdint>

// The clocks, in seconds. They move once a frame, and "real" ones ignore the time scale.
namespace Time {

constexpr float MAX_DELTA = 1.f / 3;  // a longer frame counts as this long

// Whatever ends this near to now has ended, or half of all waits, clips and tweens would last a frame too long.
constexpr double TOLERANCE = 1e-6;

float Delta();
double Now();
float RealDelta();
double RealNow();  // unlike the deltas it is not capped, but it rests while the machine sleeps
double WallNow();  // and this one does not
int64_t FrameNumber();

float Scale();
void SetScale(float scale);  // 0 or more; counts from the next frame

// For the frame loop.
void BeginFrame(double realSeconds);
void Sleep(double seconds);  // the machine did, and no frame passed
void Reset();

}  // namespace Time
