#pragma once

#include "world/places/CustomerTarget.h"

// A place in a queue. Each names those behind it, so that a queue is a tree with an order target at its root.
class QueueTarget : public CustomerTarget {
public:
    int Capacity() const;  // the guest, and one for each follower target
    bool FollowersAllowed() const { return Capacity() > 1; }
    bool TakesGuests() const;  // a till and a variant switch only head their queues

    QueueTarget* GetFreeQueueTarget(bool includeSelf);  // the nearest to the root; none when all are taken
    QueueTarget* GetLastQueueTarget();                  // the deepest
    bool QueueContainsTarget(const QueueTarget* place) const;

    // The waiting place, this or one behind it, whose `customer` is the next that `caller` could take.
    QueueTarget* GetCustomerFromQueue(const QueueTarget& caller);
    void CallNext();  // fills this place and every gap behind it from further back

    void IncrementQueueDepth();                        // numbers the places behind this one
    static void ClearQueueTarget(QueueTarget* place);  // forces its guest out
    void DisableQueueToThisTarget(const QueueTarget* place);
    void CutLoops(std::vector<const QueueTarget*> ahead = {});  // and logs each

    void Interact(PathWalker& walker, Callback onFinish = {}) override;
    std::vector<Ref<Item>> GetOrderItems() const override;  // the guest's key

    std::vector<Ref<QueueTarget>> queueTargets;  // directly behind this one
    int depth = 0;

    static void Describe(Class<QueueTarget>& table);

protected:
    virtual bool CanTake(const Customer& /*waiting*/) const { return true; }  // from behind, when it is free
    virtual void Admit(Customer& waiting);
    void OnCreated() override;

private:
    bool IsFree() const;
};
