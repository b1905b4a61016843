#pragma once

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class DailyTask;
struct DailyTaskData;
struct PlayerReward;

enum class DailyTaskDifficulty { Easy, Medium, Hard };

// Draws the day's three tasks, and has the current one count. The profile keeps them, so a restart goes on with them.
class DailyTasksManager : public Component {
public:
    ~DailyTasksManager() override;

    static bool DailyTasksUnlocked();  // the player has come to the level that the configuration names
    void UnlockDailyTasks();

    void RandomizeAndActivateNewDailyTasks();  // keeps the old ones while there are no three to draw from
    void ActivateCurrentDailyTask(bool activatedForFirstTime);
    void ChangeDailyTask(int position);  // for another of the same difficulty, if there is one
    void ChangeCurrentDailyTaskToNext();

    bool HasGift() const;                                           // for a finished task, or for all three
    std::vector<PlayerReward> ClaimGift();                          // the one that waits
    DailyTask* CurrentDailyTask() const { return _current.get(); }  // none when the day's three are done
    static const DailyTaskData* GetDailyTaskData(std::string_view id);

protected:
    void OnFirstFrame() override;

private:
    std::vector<PlayerReward> ClaimForTask();

    std::unique_ptr<DailyTask> _current;
};
