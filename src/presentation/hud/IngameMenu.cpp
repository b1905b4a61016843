#include "presentation/hud/IngameMenu.h"

#include "engine/data/Class.h"

template class Registered<IngameMenu>;
