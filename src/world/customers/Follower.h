#pragma once

#include "world/paths/PathWalker.h"

class Customer;
class OrderTarget;

// Somebody who comes with a guest, and goes, sits and eats with them.
class Follower : public PathWalker {
public:
    void Despawn();

    Ref<Customer> customer;
    Ref<OrderTarget> orderTarget;  // where it sits or stands, until it is released
};
