#pragma once

#include "world/places/OrderTarget.h"

// A place that gives one quick service, for which nothing has to be brought.
class OrderTargetSimple : public OrderTarget {
public:
    void Init() override;
    void Interact(PathWalker& walker, Callback onFinish = {}) override;
    std::vector<Ref<Item>> GetOrderItems() const override { return {}; }

    Routine Order(Ref<Customer> guest) override;
    Routine TimeoutOrder(Ref<Customer> guest) override { return Order(guest); }

    Asset<Sprite> serviceIcon;
    bool hideWhenNoOrder = false;     // its pictures and colliders
    bool forceClickPriority = false;  // a tap on it goes to nothing else

    static void Describe(Class<OrderTargetSimple>& table);

protected:
    void SettleIn(Customer& guest) override;

private:
    void SetShown(bool shown);
    Routine WaitForService(Ref<Customer> guest);
    bool IsWaiting(const Customer* guest) const;
    Routine OnServiceFinished(Ref<Customer> guest);
    void SendOn(Customer& guest);

    float _initialSatisfaction = 0;  // what the guest came with, and has again afterwards
    RoutineHandle _service;
};
