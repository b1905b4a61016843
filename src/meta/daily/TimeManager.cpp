#include "meta/daily/TimeManager.h"

#include "core/C.h"
#include "core/DateTimeExtension.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "core/debug/DebugManager.h"
#include "core/delivery/DownloadManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/device/Device.h"
#include "engine/web/Request.h"
#include "input/tutorials/TutorialStep.h"
#include "meta/daily/DailyRewardPopup.h"
#include "meta/daily/DailyTasksManager.h"
#include "meta/economy/RewardManager.h"
#include "ui/UIManager.h"

template class Registered<TimeManager>;

void TimeManager::Describe(Class<TimeManager>& table) {
    table.Field<&TimeManager::url>();
    table.Field<&TimeManager::urlDate>();
}

namespace {

constexpr auto RETURN_REWARD = "return_reward";                     // the type of its row, and its id
constexpr uint64_t LONGEST_DATE = 1 << 10, LARGEST_PAGE = 1 << 20;  // bytes

bool IsOnMap() { return M::MM()->GetContentType() == ContentType::MapMenu; }

bool HasMapForItselfOrLeft() {
    return !IsOnMap() || (!M::MM()->IsBetweenContents() && TutorialStep::IsScreenFree(nullptr));
}

}  // namespace

void TimeManager::OnCreated() {
    SetBase(DateTime::UtcNow(), TimeService().empty());
    StartRoutine(ReadOnceConfigured());
}

const std::string& TimeManager::TimeService() const {
    const std::string& wished = Device::TimeService();
    return wished.empty() ? urlDate : wished;
}

// The edition is known only when the configuration is loaded.
Routine TimeManager::ReadOnceConfigured() {
    do co_await NextFrame();
    while (!MainManager::Config);
    if (!C::IF_ENABLE_FREE_TO_PLAY) co_return;

    M::DWM()->OnConnectionRestoredAfterOfflinePopup.Subscribe(this, &TimeManager::ReadAnew);
    M::EM()->PlayerProfileSelected.Subscribe(this, [this](const std::string&) {
        _greeting.Stop();
        _yesterdaysGifts.clear();
    });
    ReadAnew();
}

void TimeManager::ReadAnew() {
    StartRoutine(SetDateTimeOnStart([this] {
        if (IsOnMap()) DailyCheck();
    }));
}

void TimeManager::OnFocusChanged(bool focused) {
    if (focused && C::IF_ENABLE_FREE_TO_PLAY && IsOnMap() && !DownloadManager::NoConnectionDetected()) ReadAnew();
}

Routine TimeManager::SetDateTimeOnStart(std::function<void()> onCheckDate) {
    const std::string address = TimeService();
    if (address.empty()) {
        SetBase(DateTime::UtcNow(), true);
    } else {
        const auto request = Request::Get(address, LONGEST_DATE);
        co_await request;
        const std::string name = address.substr(address.rfind('/') + 1);
        DebugManager::Log(request->Failed() ? Concat(name, ": Error: ", request->Error())
                                            : Concat(name, ":\nReceived: ", request->Body()));
        const auto told = DateTime::ParseUniversal(request->Body());
        SetBase(told.value_or(DateTime::UtcNow()), told.has_value());
    }
    if (onCheckDate) onCheckDate();
    M::EM()->OnTimeRefreshed();
}

Routine TimeManager::CheckInternetConnection(std::function<void()> onCheckDate) {
    const auto request = Request::Get(url.empty() ? TimeService() : url, LARGEST_PAGE);
    co_await request;
    const bool isConnected = request->BytesReceived() > 0;  // even if the page is too large to keep
    DebugManager::Log(isConnected ? "Connected" : "Not connected");
    if (isConnected) co_await SetDateTimeOnStart(std::move(onCheckDate));
}

bool TimeManager::DailyCheck() {
    if (!_valid) return false;
    const DateTime now = GetCurrentDateTime();
    const auto last = DateTime::Parse(M::PP()->GetLastDailyRewardTimestamp());
    const int days = last ? static_cast<int>((now.Date() - last->Date()).TotalDays()) : 0;
    const bool isNewDay = !last || days != 0;
    isNewDay ? OnNewDay(now, days) : OnSameDay();
    return isNewDay;
}

void TimeManager::OnSameDay() {
    if (DailyTasksManager::DailyTasksUnlocked())
        M::PP()->GetDailyTasks() ? M::DailyTasksManager()->ActivateCurrentDailyTask(false)
                                 : M::DailyTasksManager()->RandomizeAndActivateNewDailyTasks();
    Greet();
}

// All of the day is stored with its date, so that nothing can be had twice.
void TimeManager::OnNewDay(DateTime now, int daysSinceLast) {
    const bool wasAway = daysSinceLast != 0 && daysSinceLast != 1;
    PlayerProfile& profile = *M::PP();
    profile.SaveAsOne([&] {
        if (daysSinceLast >= MainManager::Config->returnRewardDaysCap)
            profile.SetReturnRewardWaiting(!RewardManager::Grant(RETURN_REWARD, RETURN_REWARD).empty());
        AdvanceDailyReward(wasAway);
        profile.ResetAdsValues();
        if (DailyTasksManager::DailyTasksUnlocked()) {
            while (M::DailyTasksManager()->HasGift())  // the new tasks would take it away
                for (PlayerReward& reward : M::DailyTasksManager()->ClaimGift())
                    _yesterdaysGifts.push_back(std::move(reward));
            M::DailyTasksManager()->RandomizeAndActivateNewDailyTasks();
        }
        profile.SetLastDailyRewardTimestamp(now.Text());
        M::EM()->OnNewDay(wasAway);
    });
    Greet();
}

// The reward of a day on which nobody took it is offered once more, and the row goes on after that.
void TimeManager::AdvanceDailyReward(bool wasAway) {
    PlayerProfile& profile = *M::PP();
    if (!wasAway && profile.IsDailyRewardWaiting()) return;
    if (wasAway || profile.GetCurrentRewardIndex() >= MainManager::Config->rewardedDaysCap)
        profile.ResetCurrentRewardIndex();
    profile.NextCurrentRewardIndex();
    profile.SetDailyRewardWaiting(MainManager::Config->rewardedDaysCap > 0);
}

void TimeManager::Greet() {
    if (!_greeting.IsRunning()) _greeting = StartRoutine(Greeting());
}

// Each popup has the map to itself. What is not shown now is offered at the next visit. The saved day may lie past the
// row's end, when an update has made the row shorter.
Routine TimeManager::Greeting() {
    co_await Until(&HasMapForItselfOrLeft);
    if (M::PP()->IsReturnRewardWaiting() && IsOnMap()) {
        M::PP()->SetReturnRewardWaiting(false);
        M::PP()->Save();
        RewardManager::Show(
            RewardManager::Preview(RETURN_REWARD, RETURN_REWARD),
            {.animate = true, .header = "ui_reward_title_return", .description = "ui_reward_desc_return"});
        co_await Until(&HasMapForItselfOrLeft);
    }
    if (!_yesterdaysGifts.empty() && IsOnMap()) {
        RewardManager::Show(std::exchange(_yesterdaysGifts, {}),
                            {.animate = true, .description = "ui_reward_desc_tasks"});
        co_await Until(&HasMapForItselfOrLeft);
    }
    const int days = MainManager::Config->rewardedDaysCap;
    if (!IsOnMap() || !M::PP()->IsDailyRewardWaiting() || days <= 0) co_return;
    M::UI()->dailyRewardPopup->Open(std::clamp(M::PP()->GetCurrentRewardIndex(), 1, days) - 1, days);
}

void TimeManager::SetBase(DateTime universalNow, bool valid) {
    _universalAtStart = universalNow;
    _unscaledTimeAtStart = Time::WallNow();
    _valid = valid;
}

DateTime TimeManager::UniversalTime() const {
    if (DateTime::ParseDayMonthYear(testDateNow)) return CurrentDateTime().ToUniversal();
    return _universalAtStart + Duration::FromSeconds(Time::WallNow() - _unscaledTimeAtStart);
}

std::string TimeManager::Stamp() const { return Concat(DateTimeExtension::ConvertToString(UniversalTime()), 'Z'); }

std::optional<Duration> TimeManager::TimeSince(std::string_view stamp) const {
    const auto start = DateTime::ParseUniversal(stamp);
    const DateTime now = UniversalTime();
    return start && *start <= now ? std::optional(now - *start) : std::nullopt;
}

Duration TimeManager::GetTimeToNewDay() const {
    constexpr Duration END_OF_DAY{Duration::DAY - Duration::SECOND};
    const Duration now = GetCurrentDateTime().TimeOfDay();
    return END_OF_DAY - Duration{now.ticks - now.ticks % Duration::SECOND};
}

DateTime TimeManager::CurrentDateTime() const {
    const auto testDate = DateTime::ParseDayMonthYear(testDateNow);
    return testDate ? *testDate + DateTime::Now().TimeOfDay() : UniversalTime().ToLocal();
}

DateTime TimeManager::GetCurrentDateTime() const {
    if (!C::IF_ENABLE_FREE_TO_PLAY) return {};
    auto testDate = DateTime::ParseDayMonthYear(testDateNow);
    if (!testDate) testDate = DateTime::Parse(testDateNow);
    return testDate ? *testDate : UniversalTime().ToLocal();
}
