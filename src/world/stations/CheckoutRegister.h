#pragma once

#include "engine/scene/Roster.h"
#include "world/stations/OperativeTarget.h"

class OrderTarget;

// An object that is active exactly while "somebody is on the way out" equals `state`.
struct DespawnObjectState {
    Ref<Object> sceneObject;
    bool state = false;

    static void Describe(Class<DespawnObjectState>& table);
};

// The till. One visit takes the money of all who wait in its lines, and each after the first earns a growing bonus.
// The order target on its object is the head of the queue, and that one's waiting places are the lines.
class CheckoutRegister : public OperativeTarget {
public:
    static Roster<CheckoutRegister>& All();

    void Interact(PathWalker& walker, Callback onFinish) override;

    std::vector<Ref<Customer>> GetCustomersToCheckout() const;  // in the order of the lines
    bool AnyCustomersToCheckout() const { return !GetCustomersToCheckout().empty(); }
    bool IsCheckoutLine(const OrderTarget* orderTarget) const;
    void UpdateQueue();  // every line calls its next guest

    bool AnyCustomerGoingToDespawn() const;
    void CheckForDespawnStateChange();

    void AnimateSleep();  // the clerk

    bool animate = false;  // the actor on this object is a clerk, who works along and then dozes off
    std::string workAnimation = "work", sleepAnimation = "sleep";
    float sleepDelay = 2;  // seconds

    std::vector<DespawnObjectState> statesWhenGoingToDespawn;  // a door, say
    bool changeStatesOnlyForGlobalDespawn = false;

    std::vector<Ref<OrderTarget>> checkoutLines;  // found at creation
    int customerCounter = 0;                      // payments of the present visit

    static void Describe(Class<CheckoutRegister>& table);

protected:
    void OnCreated() override;
    void OnEnabled() override;
    std::vector<SkeletonRenderer*> GetMeshRenderersToBlink() override;

private:
    std::vector<Ref<Customer>> CustomersFor(const PathWalker& walker) const;
    Routine Checkout(Ref<Operative> cashier, std::vector<Ref<Customer>> waiting, Callback onFinish);
    void TakePayment(Operative* cashier, Customer& customer);
    Actor* Clerk() const;  // none unless it is animated
    Routine DozeOff();

    bool _previousDespawnState = false;
};
