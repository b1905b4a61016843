#pragma once

#include <utility>

#include "engine/base/Time.h"

// The second half of a double press is meant for nothing; nor is what follows it as closely.
class DoublePress {
public:
    static constexpr double SECONDS = .4;

    bool IsSecond() { return Time::RealNow() < std::exchange(_until, Time::RealNow() + SECONDS); }

private:
    double _until = 0;  // real time
};
