#include "map/MapManager.h"

#include "engine/data/Class.h"

template class Registered<MapManager>;
