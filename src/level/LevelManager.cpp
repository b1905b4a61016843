#include "level/LevelManager.h"

#include "engine/data/Class.h"

template class Registered<LevelManager>;
