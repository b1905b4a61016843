#pragma once

#include "world/paths/PathTarget.h"

class Customer;
class Follower;
class FollowerTarget;
class Item;

// A place that one guest holds at a time. The doors by which guests come and go are plain ones.
class CustomerTarget : public PathTarget {
public:
    std::vector<FollowerTarget*> GetFollowerTargets() const;  // those on the same object
    PathTarget& PlaceOfFollower(int index);                   // with too few the last, and without any this place

    bool IsHeldBy(const Customer& guest) const;  // also from afar
    virtual bool IsReserved() const;
    virtual void Reserve(Customer& guest);
    virtual void FollowerInteract(Follower& follower, PathTarget& followerTarget);  // the follower has arrived
    virtual std::vector<Ref<Item>> GetOrderItems() const { return {}; }             // what is wanted here
    Color DebugMaterial() const override;

    Ref<Item> key;  // when set, only a guest who carries it is called here
    Ref<Customer> customer;
    Ref<Customer> virtualCustomer;  // keeps the place while being elsewhere

    static void Describe(Class<CustomerTarget>& table);
};
