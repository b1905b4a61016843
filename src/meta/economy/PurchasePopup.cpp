#include "meta/economy/PurchasePopup.h"

#include "engine/data/Class.h"

template class Registered<PurchasePopup>;
