#pragma once

#include <string>
#include <vector>

#include "engine/base/Ref.h"

class Customer;
class Item;

// What one guest has asked for.
class Order : public Tracked {
public:
    std::string ToString() const;  // "ORDER: Tea Bun"

    Ref<Customer> customer;
    std::vector<Ref<Item>> itemsLeft;
};
