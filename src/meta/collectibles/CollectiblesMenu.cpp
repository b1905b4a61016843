#include "meta/collectibles/CollectiblesMenu.h"

#include "engine/data/Class.h"

template class Registered<CollectiblesMenu>;
