#include "input/PlatformImageGetter.h"

#include "engine/data/Class.h"

template class Registered<PlatformImageGetter>;
