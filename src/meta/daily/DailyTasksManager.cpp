#include "meta/daily/DailyTasksManager.h"

#include "engine/data/Class.h"

template class Registered<DailyTasksManager>;
