// Achievements about looking after guests.

#include <algorithm>

#include "core/EventManager.h"
#include "engine/data/Class.h"
#include "meta/achievements/Achievement.h"
#include "world/customers/Customer.h"
#include "world/items/Item.h"
#include "world/orders/Order.h"
#include "world/places/OrderTarget.h"

namespace {

// A missing guest has visited nothing. Several visits to places of the type still give one plain
// yes.
bool HasVisited(const Customer* guest, OrderTargetType type) {
    return guest && std::ranges::count(guest->visitedTargetsTypes, type) > 0;
}

}  // namespace

// Serve these items. One that is listed twice counts twice.
class AchievementServeNItems : public Achievement {
public:
    std::vector<std::string> itemNames;

    static void Describe(Class<AchievementServeNItems>& table) {
        table.Base<Achievement>();
        table.Field<&AchievementServeNItems::itemNames>();
    }

private:
    void SubscribeToEvents() override {
        Count(Events().OrderService, [this](Operative*, Order*, const Items& served) {
            int matches = 0;
            // Adds up how often each served item's name is listed, and passes over empty entries.
            // With "tea", "tea" and "cake" listed, serving one tea and one cake gives 2 + 1 = 3.
            for (const Item* item : served) matches += item ? std::ranges::count(itemNames, item->object->name) : 0;
            return matches;
        });
    }
    // The item names become part of the type, in the order of the list and with nothing between
    // them: "tea" and "cake" end in "_teacake". Reordering the list therefore changes the type.
    std::string GetAchievementType() const override {
        return Concat(Achievement::GetAchievementType(), '_', Join(itemNames, ""));
    }
};
template class Registered<AchievementServeNItems>;

// Complete orders of guests who have been at a place of one type, or at any.
class AchievementServeItemsToOrderTarget : public Achievement {
public:
    // When set, `orderTargetType` has no effect.
    bool countAllOrderTargets = false;
    OrderTargetType orderTargetType{};

    static void Describe(Class<AchievementServeItemsToOrderTarget>& table) {
        table.Base<Achievement>();
        table.Field<&AchievementServeItemsToOrderTarget::countAllOrderTargets>();
        table.Field<&AchievementServeItemsToOrderTarget::orderTargetType>();
    }

private:
    void SubscribeToEvents() override {
        Count(Events().OrderComplete, [this](const Order* order, bool served) {
            // An order that was not served is turned down before its guest is looked at. The guest
            // matters only without `countAllOrderTargets`, and `HasVisited` accepts a missing one.
            return served && (countAllOrderTargets || HasVisited(order->customer, orderTargetType));
        });
    }
};
template class Registered<AchievementServeItemsToOrderTarget>;

// Guests who have been at a place of one type pay.
class AchievementServeOrderTargetsOfType : public Achievement {
public:
    OrderTargetType orderTargetType{};

    static void Describe(Class<AchievementServeOrderTargetsOfType>& table) {
        table.Base<Achievement>();
        table.Field<&AchievementServeOrderTargetsOfType::orderTargetType>();
    }

private:
    void SubscribeToEvents() override {
        // Counts at payment, not at the visit. A guest who has been at two places of the type
        // still counts once when paying.
        Count(Events().CustomerPaid, [this](const Customer* guest) { return HasVisited(guest, orderTargetType); });
    }
};
template class Registered<AchievementServeOrderTargetsOfType>;

// Guests pay with their last heart begun.
class AchievementServeSatisfied : public Achievement {
    void SubscribeToEvents() override {
        // The comparison is strict: with a maximum of 5, a satisfaction of exactly 4 does not
        // count, but whatever lies above 4 does.
        Count(Events().CustomerPaid,
              [](const Customer* guest) { return guest->satisfaction > Customer::MAX_SATISFACTION - 1; });
    }
};
template class Registered<AchievementServeSatisfied>;

// Orders come to nothing.
class AchievementDontServeCustomers : public Achievement {
    void SubscribeToEvents() override {
        // Takes the same event as `AchievementServeItemsToOrderTarget` with the flag reversed, so
        // one order cannot count for both.
        Count(Events().OrderComplete, [](const Order*, bool served) { return !served; });
    }
};
template class Registered<AchievementDontServeCustomers>;

// Put out places on request, such as the inn's bays for carts.
class AchievementSpawnOrderTargets : public Achievement {
    void SubscribeToEvents() override { CountEach(Events().OrderTargetSpawned); }
};
template class Registered<AchievementSpawnOrderTargets>;

// Operatives take these items.
class AchievementPickUpNItems : public Achievement {
public:
    std::vector<std::string> itemNames;  // none: any

    static void Describe(Class<AchievementPickUpNItems>& table) {
        table.Base<Achievement>();
        table.Field<&AchievementPickUpNItems::itemNames>();
    }

private:
    void SubscribeToEvents() override {
        Count(Events().ItemPicked, [this](Operative*, const Item* item) {
            // An empty list accepts the item without reading its name. Otherwise one match is
            // enough: unlike in `AchievementServeNItems`, a name that is listed twice still counts
            // once.
            return itemNames.empty() || std::ranges::count(itemNames, item->object->name) > 0;
        });
    }
};
template class Registered<AchievementPickUpNItems>;
