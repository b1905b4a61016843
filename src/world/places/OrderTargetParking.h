#pragma once

#include <deque>

#include "engine/scene/Component.h"

class OrderTarget;
class OrderTargetSlot;

// Brings boats that have sailed out back into the first free slot, in the order of their return.
class OrderTargetParking : public Component {
public:
    void Enqueue(OrderTarget& returning);  // and frees the slot that it left

    std::vector<Ref<OrderTargetSlot>> orderTargetSlots;  // the best first
    std::deque<Ref<OrderTarget>> orderTargets;           // waiting

    static void Describe(Class<OrderTargetParking>& table);

protected:
    void OnFrame() override;

private:
    void GiveUpOnTheStranded() const;
    Routine CallOrderTarget(Ref<OrderTarget> target, Ref<OrderTargetSlot> slot);
};
