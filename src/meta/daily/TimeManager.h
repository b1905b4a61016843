#pragma once

#include "engine/device/DateTime.h"
#include "engine/scene/Component.h"

// The day clock of the free-to-play edition: the time service's time, or the machine's own when no service is set,
// run on by real time.
class TimeManager : public Component {
public:
    DateTime CurrentDateTime() const;             // a test date replaces the day and keeps the time of day
    DateTime GetCurrentDateTime() const;          // the smallest date in the premium edition
    bool HasValidTime() const { return _valid; }  // without one, no day may be counted

    // Reads the time anew, then calls `onCheckDate` and raises TimeRefreshed.
    Routine SetDateTimeOnStart(std::function<void()> onCheckDate);

    void DailyCheck();  // on another calendar day than the last, the day's adverts are to be had again

    std::string testDateNow;  // "24/12/2026"

protected:
    void OnCreated() override;

private:
    Routine ReadOnceConfigured();
    void SetBase(DateTime now, bool valid);
    DateTime RunningTime() const;

    DateTime _dateTimeAtStart;
    double _unscaledTimeAtStart = 0;
    bool _valid = false;
};
