#include "meta/daily/UnlockTimer.h"

#include <algorithm>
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
    double left = 0;
    do {
        left = _end - Time::WallNow();
        label->SetText(Duration::FromSeconds(std::max(std::ceil(left) - 1, 0.)).ClockText());
        co_await Seconds(.25f);
    } while (left > 0);
    DebugManager::Log("New timespan");
    if (onFinishCount) onFinishCount();
}
