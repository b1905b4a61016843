#include "presentation/bubbles/BubbleCanvas.h"

#include "engine/data/Class.h"

template class Registered<BubbleCanvas>;
