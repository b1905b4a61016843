#include "meta/economy/BoosterDescriptionTooltip.h"

#include "engine/data/Class.h"

template class Registered<BoosterDescriptionTooltip>;
