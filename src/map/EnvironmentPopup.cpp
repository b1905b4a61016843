#include "map/EnvironmentPopup.h"

#include "engine/data/Class.h"

template class Registered<EnvironmentPopup>;
