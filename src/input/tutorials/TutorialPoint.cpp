/*
 * Registers the component's class with the engine, and does nothing else.
 */
#include "input/tutorials/TutorialPoint.h"

#include "engine/data/Class.h"

template class Registered<TutorialPoint>;
