#include "meta/economy/BoostersPopup.h"

#include "engine/data/Class.h"

template class Registered<BoostersPopup>;
