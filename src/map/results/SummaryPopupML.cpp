#include "map/results/SummaryPopupML.h"

#include "engine/data/Class.h"

template class Registered<SummaryPopupML>;
