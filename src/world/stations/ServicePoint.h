#pragma once

#include <optional>

#include "world/items/Item.h"
#include "world/stations/OperativeTarget.h"

class Order;
class OrderTarget;

// What operative and guest say in turn during a service.
struct ServiceDialogue {
    bool operativeFirst = true;
    std::vector<std::string> operativeTexts, customerTexts;
    bool wasUsed = false;

    static void Describe(Class<ServiceDialogue>& table);
};

struct ItemOperativePair {
    Ref<Item> item;
    OperativeRole operativeRole = OperativeRole::Main;

    static void Describe(Class<ItemOperativePair>& table);
};

// Where an operative serves or bills the guest of the place on the same object, or cleans it.
class ServicePoint : public OperativeTarget {
public:
    void Interact(PathWalker* walker, Finish onFinish) override;
    OperativeRole Role() const override;    // of a dirty place, the cleaner
    OperativeTarget* GetTarget() override;  // for a guest who waits to pay, the till

    void SetCustomer(Customer* customer);
    void SelfClean(Finish onFinish = {});  // at once, by nobody and with nothing
    bool CheckIfConditionsMet() const;

    // The role that has to bring the first of these items that names one.
    std::optional<OperativeRole> CustomOperativeForOrder(const Items& orderItems) const;

    virtual void Serve(Operative* worker);  // none: the main operative

    std::vector<ServiceDialogue> dialogues;
    std::vector<ItemOperativePair> customItemsForOperatives;
    bool autoBill = true;  // a guest who waits to pay is billed at the till, not here
    bool giveInARowBonus = true;
    bool destroyAfterClean = false;
    OperativeRole cleaner = OperativeRole::Main;
    Ref<ServicePoint> cleaningServicePointParent;  // whose cleaning time counts in place of this one's
    std::string workAnimation = "work", cleanAnimation = "clean";
    std::string customerBeingServedAnimation = "ambient";

    static void Describe(Class<ServicePoint>& table);

protected:
    Routine Interaction(Ref<Operative> worker, Finish onFinish, Ref<Mechanics> launcher) override;

    virtual std::string Spoken(const std::string& line) const;  // translated

    OrderTarget* Place() const;
    Order* CurrentOrder() const;
    Routine Attend(Ref<Operative> worker, float silentSeconds);  // for the guest's dialogue, or without one in silence

    Ref<Customer> _customer;

private:
    struct Situation;
    struct Rule;
    static const Rule& RuleFor(const Situation& situation);

    void Refuse(Finish onFinish);
    void RefuseOrder(Finish onFinish);
    void SendToTill(Finish onFinish);
    void Bill(Finish onFinish);
    void StartServing(Finish onFinish);
    void StartCleaning(Finish onFinish);

    Routine Refusing(Ref<Operative> worker, Finish onFinish);
    ServiceDialogue* ChooseDialogue();
    Routine Talk(Ref<Operative> worker, ServiceDialogue* dialogue);
    void PlayForGuests(std::string_view animation) const;

    // ServicePoint.Cleaning.cpp
    InteractionType CleaningType() const;
    Routine Clean(Ref<Operative> worker, Finish onFinish);
    void MakeClean(Finish onFinish, InteractionType type);
    void OnCleanFinish(const Finish& onFinish, InteractionType type);
    bool ReturnKey();
    void Despawn();
};
