#pragma once

#include "world/places/OrderTargetOccupiable.h"

// A boat: its guests are served at the quay, row out of sight, and pay where the parking moors them.
class OrderTargetBoat : public OrderTargetOccupiable {
public:
    OrderTargetBoat() { type = OrderTargetType::Boat; }

    Routine Move(Vec3 target);  // along x, with everybody in it

    Routine Consume(Ref<Customer> guest) override;
    Routine ProceedToCheckout(Ref<Customer> guest) override;

    float speed = 2;                // units a second
    float sailingOutDistance = -7;  // along x
    Ref<Object> distantBoat;        // crosses from the object tagged "DistantBoatLauncher" to "DistantBoatCatcher"

    bool isMoving = false;
    bool distantBoatIsMoving = false;

    static void Describe(Class<OrderTargetBoat>& table);

protected:
    void Seat(PathWalker& walker, const Chair& chair, int chairIndex) override;

private:
    Routine DistantBoatMove();
};
