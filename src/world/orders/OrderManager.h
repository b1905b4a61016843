#pragma once

#include <vector>

#include "engine/scene/Component.h"

class CheckoutRegister;
class Customer;
class Item;
class Order;
class OrderTarget;
class QueueTarget;

// The register of a level's orders, guests and places. It begins anew with every part of the level.
class OrderManager : public Component {
public:
    void Init();

    void AddOrder(Order* order);
    void RemoveOrder(const Order* order);
    void RemoveLongAwaitingOrder(const Order* order);
    Order* TakeLongAwaitingOrder();

    std::vector<Order*> GetActiveOrders() const;
    Order* FindActiveOrderContainingItem(const Item* item) const;
    std::vector<OrderTarget*> GetOrderTargetsByQueueTarget(QueueTarget* queueTarget) const;  // but for locked ones
    std::vector<Customer*> GetHintableCustomers() const;

    std::vector<Ref<OrderTarget>> orderPoints;
    std::vector<Ref<Customer>> customers;        // they enter and remove themselves
    std::vector<Ref<Order>> orders;              // those that are not complete, the oldest first
    std::vector<Ref<Order>> longAwaitingOrders;  // the active ones, as they became so
    std::vector<Ref<Item>> deliveredItems;       // each kind once
    int orderCount = 0;
    Ref<CheckoutRegister> checkoutRegister;

protected:
    void OnFrame() override;
};
