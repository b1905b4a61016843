#pragma once

#include <memory>

#include "engine/data/ClassInfo.h"
#include "engine/resources/Resources.h"

class DailyTask;
class Sprite;

// One of the tasks from which a day's three are drawn. Its goals and awards stand in the DailyTasks worksheet.
struct DailyTaskData {
    std::unique_ptr<DailyTask> GetTaskInstance() const;  // a fresh one; none, with a report, for an unknown kind

    std::string id;        // of its row; with "_desc", the id of its text
    Asset<Sprite> icon;    // unless its kind brings one
    std::string taskType;  // the class that counts its progress; empty or "(None)": none

    static void Describe(Class<DailyTaskData>& table);
};
