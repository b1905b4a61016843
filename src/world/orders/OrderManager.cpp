/*
 * Lists the level's orders and notes, frame by frame, which of them are waiting. Init comes first,
 * as it empties the lists and looks up the places and the checkout. OnFrame then advances the
 * timers and puts newly active orders into a queue, from which TakeLongAwaitingOrder draws the one
 * that has been in it longest.
 */
#include "world/orders/OrderManager.h"

#include "core/M.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/scene/Scenes.h"
#include "level/LevelManager.h"
#include "world/customers/Customer.h"
#include "world/orders/Order.h"
#include "world/places/OrderTarget.h"
#include "world/stations/CheckoutRegister.h"

template class Registered<OrderManager>;

void OrderManager::Init() {
    orders.clear();
    longAwaitingOrders.clear();
    deliveredItems.clear();
    customers.clear();
    orderCount = 0;
    const std::vector<OrderTarget*> places = Scenes::FindAll<OrderTarget>();
    orderPoints.assign(places.begin(), places.end());
    checkoutRegister = M::LM()->GetCheckoutRegister();
}

void OrderManager::OnFrame() {
    // Orders that are gone leave empty references, which must be dropped before the loop reads
    // through them.
    std::erase(orders, nullptr);
    for (Order* order : orders) {
        if (order->customer && order->customer->CurrentAction() == CustomerAction::Order) order->timer += Time::Delta();
        // The flag lets an order in once per activation. It stays set when the order is taken from
        // the queue, so the order does not come back until Deactivate has cleared it.
        if (order->active && !std::exchange(order->timeTresholdReached, true)) longAwaitingOrders.emplace_back(order);
    }
}

void OrderManager::AddOrder(Order* order) { orders.emplace_back(order); }

void OrderManager::RemoveOrder(const Order* order) {
    std::erase(orders, order);
    RemoveLongAwaitingOrder(order);
}

void OrderManager::RemoveLongAwaitingOrder(const Order* order) { std::erase(longAwaitingOrders, order); }

Order* OrderManager::TakeLongAwaitingOrder() {
    // Drops empty references, so that the front, if there is one, is a living order.
    RemoveLongAwaitingOrder(nullptr);
    Order* const first = longAwaitingOrders.empty() ? nullptr : longAwaitingOrders.front().Get();
    RemoveLongAwaitingOrder(first);
    return first;
}

std::vector<Order*> OrderManager::GetActiveOrders() const {
    std::vector<Order*> active;
    for (Order* order : orders)
        if (order && order->active) active.push_back(order);
    return active;
}

Order* OrderManager::FindActiveOrderContainingItem(const Item* item) const {
    // The first match in the register's sequence wins; items already served do not count.
    for (Order* order : GetActiveOrders())
        if (item && Holds(order->itemsLeft, item)) return order;
    return nullptr;
}

std::vector<OrderTarget*> OrderManager::GetOrderTargetsByQueueTarget(QueueTarget* queueTarget) const {
    std::vector<OrderTarget*> served;
    for (OrderTarget* place : orderPoints)
        if (place && !place->locked && place->QueueContainsTarget(queueTarget)) served.push_back(place);
    return served;
}

std::vector<Customer*> OrderManager::GetHintableCustomers() const {
    std::vector<Customer*> hintable;
    for (Customer* customer : customers)
        if (customer && !customer->ignoreHint) hintable.push_back(customer);
    return hintable;
}
