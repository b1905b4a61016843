#include "meta/daily/UnlockTimer.h"

#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "ui/widgets/Text.h"

template class Registered<UnlockTimer>;

void UnlockTimer::Describe(Class<UnlockTimer>& table) { table.Field<&UnlockTimer::label>(); }

void UnlockTimer::Init(Duration timeSpan, std::function<void()> onFinishCount) {
    _currentTime = timeSpan;
    StopAllRoutines();
    StartRoutine(Count(std::move(onFinishCount)));
}

Routine UnlockTimer::Count(std::function<void()> onFinishCount) {
    while (_currentTime > Duration{}) {
        Refresh();
        co_await Seconds(1);
    }
    DebugManager::Log("New timespan");
    if (onFinishCount) onFinishCount();
}

void UnlockTimer::Refresh() {
    _currentTime -= Duration::FromSeconds(1);
    label->SetText(_currentTime.ClockText());
}
