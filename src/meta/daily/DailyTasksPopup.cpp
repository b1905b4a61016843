#include "meta/daily/DailyTasksPopup.h"

#include "engine/data/Class.h"

template class Registered<DailyTasksPopup>;
