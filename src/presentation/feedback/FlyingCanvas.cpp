#include "presentation/feedback/FlyingCanvas.h"

#include "engine/data/Class.h"

template class Registered<FlyingCanvas>;
