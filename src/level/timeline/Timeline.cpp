#include "level/timeline/Timeline.h"

#include "engine/data/Class.h"

template class Registered<Timeline>;
