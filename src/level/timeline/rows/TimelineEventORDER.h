#pragma once

#include "core/C.h"
#include "level/timeline/TimelineEvent.h"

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
    void Extend(const Row& more);  // a further order; with an id, the guest waits for its queued row

    void Play() override;
    void Skip() override;
    void PlayEmpty() override;
    bool Skipable() const override;
    void OnUpdate() override;

    const std::string customerTimelineId;      // "#anna", or empty
    Ref<OrderTarget> afterServiceOrderTarget;  // of a SIMPLE_SERVICE row: where the guest goes once served

protected:
    virtual void BringCustomer();

    C::TimelineParams PlaceParams(size_t order) const;
    Customer* StoryCharacter() const;
    bool SpawnCustomer(Object* actorObject);  // of the template when none is given
    void PlaceAtSpawnPoint();
    bool AdmitCustomer();  // false, and the guest is gone again, when there is no place for it
    void ReadDialogOption(const C::TimelineParams& params);
    float GetInitialSatisfaction() const;
    int GroupSize() const { return 1 + static_cast<int>(_followers.size()); }

    std::string _actor;  // drawn once, when the row is built
    Ref<Customer> _customer;
    Ref<OrderTarget> _orderTarget;
    bool _ignoreHint = false;

private:
    CustomerTarget* SpawnPlace() const;
    void SpawnFollowers();
    void GiveOrders();
    void EnqueueOrder();
    void RemoveUnusedActors();
    std::vector<Items> GetOrderSequence() const;

    std::vector<std::string> _followers;
    std::vector<std::string> _places;  // one for each order; the last serves for the rest
    Items _order;                      // with "&" between the orders
    std::vector<int> _queuedOrdersIndexes;
    bool _renewable = false, _factory = false;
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
