#include "map/SummaryPopup.h"

#include "engine/data/Class.h"

template class Registered<SummaryPopup>;
