/*
 * Registers the story grid, whose measures are all constants in its header.
 */
#include "world/paths/StoryGrid.h"

#include "engine/data/Class.h"

template class Registered<StoryGrid>;
