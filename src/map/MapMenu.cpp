#include "map/MapMenu.h"

#include "engine/data/Class.h"

template class Registered<MapMenu>;
