#include "meta/daily/DailyRewardPopup.h"

#include "engine/data/Class.h"

template class Registered<DailyRewardPopup>;
