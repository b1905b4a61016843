#pragma once

#include "engine/scene/Component.h"

enum class DailyTaskDifficulty { Easy, Medium, Hard };

// Draws the day's three tasks, and moves from one to the next.
class DailyTasksManager : public Component {
public:
    static bool DailyTasksUnlocked();  // the player has come to the level that the configuration names
    void UnlockDailyTasks();
};
