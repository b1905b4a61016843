#include "world/orders/OrderManager.h"

#include "engine/data/Class.h"

template class Registered<OrderManager>;
