/*
 * Runs a countdown that fails the objective when it drops below zero. `Start` leaves it stopped
 * but filled with the first allowance; kinds then start, stop and refill it, and `OnFrame` takes
 * time off while it runs. `_allowed` remembers the last filling, so that the panel can show the
 * share that is left.
 */
#include "level/objectives/TimeoutSideObjective.h"

#include "core/EventManager.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"

template class Registered<TimeoutSideObjective>;

void TimeoutSideObjective::Describe(Class<TimeoutSideObjective>& table) {
    table.Base<SideObjective>();
    table.Field<&TimeoutSideObjective::firstInteractionTimeout>();
    table.Field<&TimeoutSideObjective::timeout>();
}

void TimeoutSideObjective::Start() {
    // Running out is the one failure here, so reaching the end of the script has to count as
    // success.
    succeedAtTimelineEnd = true;
    StopTimer();
    Refill(firstInteractionTimeout);

    // Until then the place is only put into its first state, which may have refilled it.
    Listen(Events().TimeManagementGameplayActivated, [this] { Refill(firstInteractionTimeout); });
}

void TimeoutSideObjective::OnFrame() {
    if (!IsCountingDown() || !TimeRuns()) return;
    _timer -= Time::Delta();
    ShowProgress(TimeLeft());
    // `Complete` ends the subscription, so `IsCountingDown` is false on the next frame and the
    // failure is not repeated.
    if (_timer < 0) Complete(false);
}

// With 3 of 12 seconds left this is 0.25. The test for a positive timer also keeps an allowance of
// 0 from being divided by.
float TimeoutSideObjective::TimeLeft() const { return _timer > 0 ? _timer / _allowed : 0; }

void TimeoutSideObjective::Refill(float seconds) {
    _timer = _allowed = seconds;
    ShowProgress(TimeLeft());
}
