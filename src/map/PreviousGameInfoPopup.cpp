#include "map/PreviousGameInfoPopup.h"

#include "engine/data/Class.h"

template class Registered<PreviousGameInfoPopup>;
