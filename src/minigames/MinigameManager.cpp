#include "minigames/MinigameManager.h"

#include "engine/data/Class.h"

template class Registered<MinigameManager>;
