#pragma once

#include "engine/scene/Component.h"

// Shows how much of a level's time is left.
class Clock : public Component {
public:
    enum class ClockType { Clock, Hourglass };

    void StartClock() { running = true; }
    void StopClock() { running = false; }

    bool running = false;
};
