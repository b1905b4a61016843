#include "meta/economy/TimelineRewardPopup.h"

#include "engine/data/Class.h"

template class Registered<TimelineRewardPopup>;
