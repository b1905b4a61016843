#include "level/BoosterManager.h"

#include "engine/data/Class.h"

template class Registered<BoosterManager>;
