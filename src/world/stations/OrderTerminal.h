#pragma once

#include <vector>

#include "world/stations/Mechanics.h"

class Bubble;
class Customer;
class OrderTarget;
enum class CustomerAction;

// A bell, say: guests who have chosen wait for an operative to come here, and then all order at once. They share one
// patience, and leave together when it runs out. An animator on its object gets the flag "ringing" meanwhile.
class OrderTerminal : public Mechanics {
public:
    void RegisterOrderTarget(OrderTarget* orderTarget);
    void ResetTerminal();
    float Satisfaction() const { return _satisfaction; }

    bool PredictSuccess() const override { return !_pending.empty(); }
    void OnActionEnd(Operative* operative) override;

protected:
    void OnFrame() override;

private:
    static constexpr float FULL_PATIENCE = 5;

    void Activate();
    void SetActive(bool active);
    void SendGuestsOn(CustomerAction action);  // those that still wait

    std::vector<Ref<Customer>> _pending;
    Ref<Bubble> _bubble;
    bool _isActive = false;
    float _satisfaction = FULL_PATIENCE;
};
