#include "meta/shop/PurchasePanel.h"

#include "engine/data/Class.h"

template class Registered<PurchasePanel>;
