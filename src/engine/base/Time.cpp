/*
 * Keeps all clocks in one struct that `BeginFrame` moves forward, while the getters only read it.
 */
#include "engine/base/Time.h"

#include <algorithm>

namespace Time {
namespace {

struct Clocks {
    float delta = 0, realDelta = 0, scale = 1;
    double now = 0, realNow = 0, asleep = 0;
    int64_t frameNumber = 0;
} clocks;

}  // namespace

float Delta() { return clocks.delta; }
double Now() { return clocks.now; }
float RealDelta() { return clocks.realDelta; }
double RealNow() { return clocks.realNow; }
double WallNow() { return clocks.realNow + clocks.asleep; }
int64_t FrameNumber() { return clocks.frameNumber; }
float Scale() { return clocks.scale; }
// Negative scales become 0, which stops `Now` but not the real clocks.
void SetScale(float scale) { clocks.scale = scale > 0 ? scale : 0; }

void BeginFrame(double realSeconds) {
    // At scale 0.5, a frame of 2 seconds adds 2 to `realNow` but only 1/6 to `now`.
    const double capped = std::min<double>(realSeconds, MAX_DELTA);
    clocks.realDelta = capped;
    clocks.delta = capped * clocks.scale;
    clocks.realNow += realSeconds;
    clocks.now += capped * clocks.scale;
    ++clocks.frameNumber;
}

void Sleep(double seconds) { clocks.asleep += seconds; }
void Reset() { clocks = {}; }

}  // namespace Time
