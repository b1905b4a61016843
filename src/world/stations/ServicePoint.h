#pragma once

#include <optional>

#include "world/items/Item.h"
#include "world/stations/OperativeTarget.h"

class Order;
class OrderTarget;

// What operative and guest say in turn during a service.
struct ServiceDialogue {
    struct Line {
        bool byOperative;
        std::string text;
    };

    std::vector<Line> Lines() const;  // who has more to say than the other goes on alone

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
    void Interact(PathWalker& walker, Callback onFinish) override;
    OperativeRole Role() const override;    // of a dirty place, the cleaner
    OperativeTarget* GetTarget() override;  // for a guest who waits to pay, the till

    void SetCustomer(Customer* customer);
    void SelfClean(Callback onFinish = {});  // at once, by nobody and with nothing
    bool TryAutoBill();  // with `autoBill`, its guest counts as having paid; false when nothing changed
    bool CheckIfConditionsMet() const;
    ServiceDialogue* GetAutoDialog();  // the first that was not spoken yet, or none

    // The role that has to bring the first of these items that names one.
    std::optional<OperativeRole> HasCustomOperativeForAnyItemInOrder(const Items& orderItems) const;
    std::optional<OperativeRole> RoleForOrder() const;  // the same for what the guest here still waits for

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
    Routine Interaction(Ref<Operative> worker, Callback onFinish, Ref<Mechanics> launcher) override;

    virtual std::string Spoken(const std::string& line) const;  // translated

    OrderTarget* Place() const;
    Order* CurrentOrder() const;
    Routine Attend(Ref<Operative> worker, Ref<Order> order, float silentSeconds);  // speaks, or is silent that long
    void Serve(Operative* worker, Order& order);                                   // none: the main operative

private:
    struct Situation;
    struct Rule;
    static const Rule& RuleFor(const Situation& situation);

    void Refuse(Callback onFinish);
    void RefuseOrder(Callback onFinish);
    void SendToTill(Callback onFinish);
    void Bill(Callback onFinish);
    void StartServing(Callback onFinish);
    void StartCleaning(Callback onFinish);

    Routine Refusing(Ref<Operative> worker, Callback onFinish);
    ServiceDialogue* ChooseDialogue(const Customer& guest);
    bool IsDirty() const;

    // ServicePoint.Cleaning.cpp
    InteractionType CleaningType() const;
    Routine Clean(Ref<Operative> worker, Callback onFinish);
    void MakeClean(const Callback& onFinish, InteractionType type);
    void OnCleanFinish(const Callback& onFinish, InteractionType type);
    void ReturnKey();
    void Despawn();

    Ref<Customer> _customer;  // who is here, or was last
};
