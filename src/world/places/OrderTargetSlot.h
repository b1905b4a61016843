#pragma once

#include "world/paths/Spot.h"
#include "world/places/ActionObject.h"

class CustomerTarget;
class Node;
class OrderTarget;
class OrderTerminal;
class QueueTarget;

// A berth for a place that comes and goes. It has what the place needs there: the ways in and out, a queue, and on its
// object follower targets and a service point.
class OrderTargetSlot : public Component {
public:
    bool IsFree() const;  // empty, and active
    static OrderTargetSlot* FirstFree(const std::vector<Ref<OrderTargetSlot>>& slots);

    void Take(OrderTarget& place);  // which gets this slot's nodes, doors and queue
    void OnSpawnAnimationEnd();
    static void Open(OrderTarget* variant);  // it appears, and calls its guests
    void JoinWalkways();

    Ref<OrderTarget> orderTarget;

    Ref<Node> node;
    Spot spot;  // as for a path target
    Ref<CustomerTarget> spawnPoint, despawnPoint;
    std::vector<Ref<QueueTarget>> queueTargets;
    Ref<Object> queueSpot;  // where a boat comes back into sight

    bool factorySlot = false;           // filled by a variant switch
    bool releaseBeforeConsume = false;  // a factory slot is free again once the guest consumes
    Ref<OrderTerminal> terminal;        // both for a variant
    std::vector<ActionObject> actionObjects;

    static void Describe(Class<OrderTargetSlot>& table);

protected:
    void OnCreated() override { JoinWalkways(); }
    void OnFrame() override;
};
