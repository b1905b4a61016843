#pragma once

#include "level/objectives/SideObjective.h"

// An objective that is met unless a countdown runs out. Its kinds start, stop and refill the countdown.
class TimeoutSideObjective : public SideObjective {
public:
    float firstInteractionTimeout = 0;  // seconds, until the countdown is first refilled
    float timeout = 0;                  // from then on

    static void Describe(Class<TimeoutSideObjective>& table);

protected:
    void Start() override;  // kinds begin with this
    void OnFrame() override;

    void StartTimer() { _stopped = false; }
    void StopTimer() { _stopped = true; }
    void ResetTimer() { Refill(timeout); }
    bool IsCountingDown() const { return IsRunning() && !_stopped; }
    float TimeLeft() const;  // from 1 to 0

private:
    void Refill(float seconds);

    float _timer = 0, _allowed = 0;  // seconds
    bool _stopped = true;
};
