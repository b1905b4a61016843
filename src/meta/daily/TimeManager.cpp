#include "meta/daily/TimeManager.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "core/delivery/DownloadManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/device/Device.h"
#include "engine/web/Request.h"

template class Registered<TimeManager>;

void TimeManager::OnCreated() {
    SetBase(DateTime::Now(), Device::TimeService().empty());
    StartRoutine(ReadOnceConfigured());
}

// The edition is known only when the configuration is loaded.
Routine TimeManager::ReadOnceConfigured() {
    do co_await NextFrame();
    while (!MainManager::Config);
    if (!C::IF_ENABLE_FREE_TO_PLAY) co_return;

    M::DWM()->OnConnectionRestoredAfterOfflinePopup.Subscribe(this,
                                                              [this] { StartRoutine(SetDateTimeOnStart(nullptr)); });
    StartRoutine(SetDateTimeOnStart(nullptr));
}

Routine TimeManager::SetDateTimeOnStart(std::function<void()> onCheckDate) {
    const std::string address = Device::TimeService();
    if (address.empty()) {
        SetBase(DateTime::Now(), true);
    } else {
        const auto request = Request::Get(address);
        co_await request;
        const std::string name = address.substr(address.rfind('/') + 1);
        DebugManager::Log(request->Failed() ? Concat(name, ": Error: ", request->Error())
                                            : Concat(name, ":\nReceived: ", request->Body()));
        const auto told = DateTime::Parse(Trim(request->Body()));
        SetBase(told.value_or(DateTime::Now()), told.has_value());
    }
    if (onCheckDate) onCheckDate();
    M::EM()->OnTimeRefreshed();
}

void TimeManager::DailyCheck() {
    const DateTime now = GetCurrentDateTime();
    const auto last = DateTime::Parse(M::PP()->GetLastDailyRewardTimestamp());
    if (!_valid || (last && last->Date() == now.Date())) return;
    M::PP()->ResetAdsValues();
    M::PP()->SetLastDailyRewardTimestamp(now.Text());
}

void TimeManager::SetBase(DateTime now, bool valid) {
    _dateTimeAtStart = now;
    _unscaledTimeAtStart = Time::RealNow();
    _valid = valid;
}

DateTime TimeManager::RunningTime() const {
    return _dateTimeAtStart + Duration::FromSeconds(Time::RealNow() - _unscaledTimeAtStart);
}

DateTime TimeManager::CurrentDateTime() const {
    const auto testDate = DateTime::ParseDayMonthYear(testDateNow);
    return testDate ? *testDate + DateTime::Now().TimeOfDay() : RunningTime();
}

DateTime TimeManager::GetCurrentDateTime() const {
    if (!C::IF_ENABLE_FREE_TO_PLAY) return {};
    auto testDate = DateTime::ParseDayMonthYear(testDateNow);
    if (!testDate) testDate = DateTime::Parse(testDateNow);
    return testDate.value_or(RunningTime());
}
