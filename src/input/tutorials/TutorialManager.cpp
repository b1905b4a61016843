#include "input/tutorials/TutorialManager.h"

#include "engine/data/Class.h"

template class Registered<TutorialManager>;
