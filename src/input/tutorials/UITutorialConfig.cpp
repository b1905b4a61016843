#include "input/tutorials/UITutorialConfig.h"

#include "engine/data/Class.h"

template class Registered<UITutorialConfig>;
