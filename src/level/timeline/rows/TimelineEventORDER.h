#pragma once

#include "core/C.h"
#include "level/timeline/TimelineEvent.h"

class Actor;
class Customer;
class CustomerTarget;
class OrderTarget;

// ORDER: brings in a guest with companions and orders, and sends them to their place. The guest shares the row with the
// timeline, and may ask it after the script is over.
class TimelineEventORDER : public TimelineEvent {
public:
    using Items = std::vector<std::string>;  // one order: items, or groups of the Orders worksheet

    TimelineEventORDER(Timeline& timeline, Row row, std::string customerTimelineId = {});

    bool Renewable() const;  // the guest orders again in place of leaving
    bool IsFactory() const;  // a new guest comes when this one has gone
    void Success();          // an order of the guest was served
    void IncreaseSuccessLimit() { ++_successLimit; }
    void DecreaseSuccessLimit() { --_successLimit; }
    Items GetOrderFromSequence() const;  // what a renewed order asks for

    // The place of a category ("TABLE") or name for the guest, with room made in its queue; none when the scene has no
    // such place. TimelineEventORDER.Targets.cpp
    OrderTarget* GetOrderTarget(std::string_view category, int groupSize);
    static std::vector<OrderTarget*> GetTargetsInCategory(std::string_view category);
    static bool IsCategory(std::string_view word);

    void SetCustomerKey(std::string_view keyName);  // nothing for an empty name
    void RemoveCustomerFromActiveList();

    // A row with an id and no actor brings nobody in: it lets that guest go on to the next order.
    bool IsQueuedOrder() const { return !customerTimelineId.empty() && _actor.empty(); }
    void Extend(const Row& more, int rowIndex);  // by a row without a keyword: further orders, which follow at once

    void PlayFromQueue(Customer& guest);  // who is here already, and goes on to this row's orders

    void Play() override;
    void Skip() override;
    bool Skipable() const override;
    void OnUpdate() override;  // a factory brings its next guest
    void Release() override { _released = true; }

    const std::string customerTimelineId;      // "#anna", or empty
    Ref<OrderTarget> afterServiceOrderTarget;  // of a SIMPLE_SERVICE row: where the guest goes once served

protected:
    virtual void BringCustomer();

    const C::TimelineParams& FirstPlace() const { return _wishes.front().place; }
    Customer* StoryCharacter() const;
    bool SpawnCustomer();  // of the actor who waits on the stage, or else of the template
    bool AdmitCustomer();  // false, and the guest is gone again, when there is no place for them
    void ReadDialogOption(const C::TimelineParams& params);
    float GetInitialSatisfaction() const;
    int GroupSize() const { return 1 + static_cast<int>(_followers.size()); }

    Ref<Customer> _customer;
    Ref<OrderTarget> _orderTarget;

private:
    struct Wish {
        Items items;
        C::TimelineParams place;
        int row;        // that it is written in
        bool isQueued;  // it waits for that row to be played
    };

    void AddWishes(const Row& cells, int rowIndex, bool isQueued);
    void ExtendByQueuedOrders(const TimelineSheet& sheet);
    TimelineEventORDER* GuestRow() const;
    void EnqueueOrder();
    bool ScriptGoesOn() const;
    CustomerTarget* SpawnPlace() const;
    void SpawnFollowers();
    void DressApart(Actor& newcomer) const;
    void GiveOrders();
    void AddOrders();

    std::string _actor;  // drawn once, when the row is built; so are the followers
    std::vector<std::string> _followers;
    std::vector<Wish> _wishes;  // in row order, and never empty
    bool _renewable = false, _factory = false, _ignoreHint = false;
    bool _hasPlayed = false, _released = false;
    float _factoryTimer = 0;
    int _successLimit = 0, _successCount = 0;
};

// SIMPLE_SERVICE: a guest who wants one quick thing, while a bubble drains.
class TimelineEventSIMPLESERVICE final : public TimelineEventORDER {
public:
    using TimelineEventORDER::TimelineEventORDER;

protected:
    void BringCustomer() override;
};
