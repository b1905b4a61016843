#include "presentation/feedback/ScoreLabelCanvas.h"

#include "engine/data/Class.h"

template class Registered<ScoreLabelCanvas>;
