#include "meta/daily/TimeManager.h"

#include "engine/data/Class.h"

template class Registered<TimeManager>;
