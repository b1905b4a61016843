#pragma once

#include "world/orders/OrderTarget.h"

// A place that gives one quick service.
class OrderTargetSimple : public OrderTarget {};
