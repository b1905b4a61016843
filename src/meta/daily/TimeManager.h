#pragma once

#include "engine/device/DateTime.h"
#include "engine/scene/Component.h"
#include "meta/economy/PlayerReward.h"

// The day clock of the free-to-play edition: the time service's time, or the machine's own when no service is set,
// run on by real time.
class TimeManager : public Component {
public:
    // The local time. Two operations, as a tester who sets `testDateNow` needs both: a day that stands still for the
    // rules that count days, which only free-to-play has, and a time that runs on for whatever counts minutes.
    DateTime GetCurrentDateTime() const;  // midnight of the test date; the smallest date in premium
    DateTime CurrentDateTime() const;     // the test date at the present time of day; also in premium
    Duration GetTimeToNewDay() const;     // to the day's last second

    // What the profile stores to count a period from: in universal time, "12/24/2026 17:30:05Z", so that neither
    // summer time nor a journey changes its length.
    std::string Stamp() const;
    std::optional<Duration> TimeSince(std::string_view stamp) const;  // none for no date, or one still to come

    bool HasValidTime() const { return _valid; }  // without one, no day may be counted

    // Reads the time anew, then calls `onCheckDate` and raises TimeRefreshed.
    Routine SetDateTimeOnStart(std::function<void()> onCheckDate);

    // Reads the time anew if `url` answers. Where none is set, the time service itself is asked.
    Routine CheckInternetConnection(std::function<void()> onCheckDate);

    static bool LivesCheck() { return false; }  // lives come back by `Lives`, whatever the day

    // On another calendar day than the last it begins the day with new tasks, adverts and a reward, and answers true.
    // The reward is offered at every visit to the map until it is taken. Without a valid time it changes nothing.
    bool DailyCheck();

    std::string testDateNow;  // "24/12/2026"
    std::string url;
    std::string urlDate;  // of the time service, unless the player's options name one

    static void Describe(Class<TimeManager>& table);

protected:
    void OnCreated() override;
    void OnFocusChanged(bool focused) override;

private:
    const std::string& TimeService() const;
    Routine ReadOnceConfigured();
    void ReadAnew();  // and begin a new day if the map is open
    void OnSameDay();
    void OnNewDay(DateTime now, int daysSinceLast);
    static void AdvanceDailyReward(bool wasAway);
    void Greet();
    Routine Greeting();
    void SetBase(DateTime universalNow, bool valid);
    DateTime UniversalTime() const;

    DateTime _universalAtStart;
    double _unscaledTimeAtStart = 0;
    bool _valid = false;
    std::vector<PlayerReward> _yesterdaysGifts;  // handed over when their day ended, and still to be shown
    RoutineHandle _greeting;
};
