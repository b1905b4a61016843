// Achievements about coming back. Only the free-to-play edition counts days.

#include "core/EventManager.h"
#include "engine/data/Class.h"
#include "meta/achievements/Achievement.h"

class AchievementPlayConsecutiveDays : public Achievement {
    void SubscribeToEvents() override {
        Count(Events().NewDay, [this](bool beenAwayMoreThanResetCap) {
            // The reset comes before the 1 is returned, so the day of the return is itself counted
            // as the first of a new run.
            if (beenAwayMoreThanResetCap) ResetCount();
            return 1;
        });
    }
};
template class Registered<AchievementPlayConsecutiveDays>;

class AchievementCompleteDailyTasks : public Achievement {
    void SubscribeToEvents() override { CountEach(Events().DailyTaskCompleted); }
};
template class Registered<AchievementCompleteDailyTasks>;
