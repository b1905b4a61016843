#pragma once

#include "world/paths/PathWalker.h"

class Order;

// A guest.
class Customer : public PathWalker {
public:
    Ref<Order> order;  // the current one
};
