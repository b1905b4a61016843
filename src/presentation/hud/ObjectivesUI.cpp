#include "presentation/hud/ObjectivesUI.h"

#include "engine/data/Class.h"

template class Registered<ObjectivesUI>;
