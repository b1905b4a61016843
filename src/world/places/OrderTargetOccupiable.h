#pragma once

#include "world/places/OrderTarget.h"

// A place with chairs. It is taken for as long as anybody sits there.
class OrderTargetOccupiable : public OrderTarget {
public:
    OrderTargetOccupiable() { type = OrderTargetType::Table; }

    void Init() override;
    bool IsReserved() const override;
    void FollowerInteract(Follower& follower, PathTarget& followerTarget) override;
    void StandUp(PathWalker& walker) override;
    void VirtualStandUp(PathWalker& walker) override;
    void DisplayConsumeEffects(bool show) override;  // the dishes

    Routine Think(Ref<Customer> guest) override;
    Routine Consume(Ref<Customer> guest) override;

    std::vector<Ref<Chair>> chairs;  // the guest's, then one for each follower target
    bool useSitSkeleton = true;      // else they stand, facing as the chair does

    std::vector<Ref<Chair>> occupiedChairs;
    std::vector<Ref<PathWalker>> occupants;

    static void Describe(Class<OrderTargetOccupiable>& table);

protected:
    void SitDown(int chairIndex, PathWalker& walker);  // with too few chairs on the last; without any it idles
    virtual void Seat(PathWalker& walker, const Chair& chair, int chairIndex);
    void SettleIn(Customer& guest) override;
    void GetUpToPay(Customer& guest) override;

private:
    bool IsOccupant(const PathWalker* walker) const;
    bool IsSeated(const Customer& guest) const;  // none of its group is still on the way
};
