#include "level/MinigameTimeManagement.h"

#include "engine/data/Class.h"

template class Registered<MinigameTimeManagement>;
