#include "input/tutorials/UITutorialSequence.h"

#include "engine/data/Class.h"

template class Registered<UITutorialSequence>;
