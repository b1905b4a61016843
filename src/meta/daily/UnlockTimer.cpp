#include "meta/daily/UnlockTimer.h"

#include <cmath>

#include "core/debug/DebugManager.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "ui/widgets/Text.h"

template class Registered<UnlockTimer>;

void UnlockTimer::Describe(Class<UnlockTimer>& table) { table.Field<&UnlockTimer::label>(); }

void UnlockTimer::Init(Duration timeSpan, std::function<void()> onFinishCount) {
    _end = Time::WallNow() + timeSpan.TotalSeconds();
    StopAllRoutines();
    StartRoutine(Count(std::move(onFinishCount)));
}

Routine UnlockTimer::Count(std::function<void()> onFinishCount) {
    while (Time::WallNow() < _end) {
        label->SetText(Duration::FromSeconds(std::ceil(_end - Time::WallNow()) - 1).ClockText());
        co_await Seconds(.25f);
    }
    DebugManager::Log("New timespan");
    if (onFinishCount) onFinishCount();
}
