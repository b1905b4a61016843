#include "presentation/feedback/VFXManager.h"

#include "engine/data/Class.h"

template class Registered<VFXManager>;
