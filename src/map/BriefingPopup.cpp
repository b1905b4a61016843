#include "map/BriefingPopup.h"

#include "engine/data/Class.h"

template class Registered<BriefingPopup>;
