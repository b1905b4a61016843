#pragma once

#include "world/places/OrderTargetOccupiable.h"

// A room that guests go into once they are served: to try something on, or to sleep.
class OrderTargetChangingRoom : public OrderTargetOccupiable {
public:
    OrderTargetChangingRoom() { type = OrderTargetType::ChangingRoom; }

    Routine Consume(Ref<Customer> guest) override;

    Ref<PathTarget> insideTarget;
    std::vector<Ref<PathTarget>> followersInsideTargets;

    static void Describe(Class<OrderTargetChangingRoom>& table);

private:
    void WalkInside(Customer& guest);
};
