#include "meta/daily/DailyTaskData.h"

#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "meta/daily/DailyTask.h"

void DailyTaskData::Describe(Class<DailyTaskData>& table) {
    table.Field<&DailyTaskData::id>();
    table.Field<&DailyTaskData::icon>();
    table.Field<&DailyTaskData::taskType>();
}

std::unique_ptr<DailyTask> DailyTaskData::GetTaskInstance() const {
    std::unique_ptr<DailyTask> task = DailyTask::Create(taskType);
    if (!task) DebugManager::PromptError(Concat("Couldn't return task instance. ", id, " has no Task Type assigned."));
    return task;
}
