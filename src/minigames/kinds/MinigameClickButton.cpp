#include "minigames/kinds/MinigameClickButton.h"

#include "engine/data/Class.h"

template class Registered<MinigameClickButton>;
