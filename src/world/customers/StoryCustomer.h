#pragma once

#include "world/customers/Customer.h"

// Somebody of the story who orders now and then. They neither pay nor leave, and begin each order with five hearts.
class StoryCustomer : public Customer {
public:
    void Init();                                    // when they are placed
    void Init(float initialSatisfaction) override;  // for each order; the number is not used
    void GoToOrderPoint(OrderTarget* target, bool withFollowers) override;
    void PerformNextAction() override;
    void InstantLeave() override;  // gives up the order and the place, and stays
    void OnUpdate() override;
    float Patience() const override { return satisfaction; }

protected:
    void GiveUp() override;

private:
    void EndOrder();
    void ShowOutcome(bool content);
    Routine FinishOrder();
};
