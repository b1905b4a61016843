#include "meta/shop/BoosterDescriptionTooltip.h"

#include "engine/data/Class.h"

template class Registered<BoosterDescriptionTooltip>;
