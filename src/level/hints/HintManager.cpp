#include "level/hints/HintManager.h"

#include "engine/data/Class.h"

template class Registered<HintManager>;
