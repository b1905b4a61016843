#include "meta/economy/PurchasePanel.h"

#include "engine/data/Class.h"

template class Registered<PurchasePanel>;
