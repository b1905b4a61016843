#include "meta/daily/DailyTaskData.h"

#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"

void DailyTaskData::Describe(Class<DailyTaskData>& table) {
    table.Field("id", &DailyTaskData::id);
    table.Field("icon", &DailyTaskData::icon);
    table.Field("taskType", &DailyTaskData::taskType);
}
