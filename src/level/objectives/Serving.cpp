// Side objectives about who is served, and with what.

#include "core/EventManager.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "level/LevelManager.h"
#include "level/objectives/SideObjective.h"
#include "level/timeline/Timeline.h"
#include "level/timeline/rows/TimelineEventORDER.h"
#include "world/customers/Customer.h"
#include "world/items/Item.h"
#include "world/orders/Order.h"
#include "world/places/OrderTargetSimple.h"

namespace {

std::string GuestName(const Order& order) { return order.customer ? order.customer->object->name : ""; }

// A guest whom a row has brought in bears the character's name, a dash and a number.
bool IsOrderOf(const Order& order, const std::string& character) {
    const std::string guest = GuestName(order);
    return character.empty() || guest == character || Contains(guest, character + "-");
}

bool IsOrderOfAny(const Order& order, const std::vector<std::string>& beginnings) {
    const std::string guest = GuestName(order);
    return beginnings.empty() ||
           std::ranges::any_of(beginnings, [&](const std::string& name) { return guest.starts_with(name); });
}

std::shared_ptr<Order> OrderedAgain(const Order& served) {
    const std::shared_ptr<Order> order = Order::Create();
    order->customer = served.customer;
    order->orderTargetCategory = served.orderTargetCategory;
    order->orderKeyName = served.orderKeyName;
    order->bubbleType = served.bubbleType;
    for (Item* item : served.allItems) order->AddItem(item);
    order->orderSize = served.orderSize;
    return order;
}

}  // namespace

// Serve one character, or any, so many times.
class SideObjectiveServeCharacterNTimes : public SideObjective {
public:
    bool CountsOrdersOf(std::string_view guestName) const override { return guestName == customerName; }

    std::string customerName;  // empty: anybody

    static void Describe(Class<SideObjectiveServeCharacterNTimes>& table) {
        table.Base<SideObjective>();
        table.Field<&SideObjectiveServeCharacterNTimes::customerName>();
    }

private:
    void Start() override {
        CountEach(Events().OrderComplete,
                  [this](Order* order, bool served) { return served && IsOrderOf(*order, customerName); });
    }
};
template class Registered<SideObjectiveServeCharacterNTimes>;

// Serve so many of these items.
class SideObjectiveServeNItems : public SideObjective {
public:
    std::vector<std::string> itemNames;  // or groups of the Orders worksheet, from each of which one is drawn
    bool serveCheck = false;             // a guest who leaves without one fails it

    static void Describe(Class<SideObjectiveServeNItems>& table) {
        table.Base<SideObjective>();
        table.Field<&SideObjectiveServeNItems::itemNames>();
        table.Field<&SideObjectiveServeNItems::serveCheck>();
    }

private:
    void Start() override {
        Listen(Events().OrderService, [this](Operative*, Order*, const Items& served) {
            for (const Item* item : served)
                if (IsAsked(item)) Score();
        });
        Listen(Events().OrderComplete, [this](Order* order, bool served) {
            if (served || !serveCheck ||
                std::ranges::none_of(order->itemsLeft, [this](const Item* item) { return IsAsked(item); }))
                return;
            DebugManager::Log(Concat("FAIL on customer - ", GuestName(*order)));
            Complete(false);
        });
    }

    void Prepare() override {
        _items.clear();
        for (const std::string& name : itemNames)
            if (Item* const item = M::LM()->GetOrderItem(name)) _items.push_back(item);
        if (_items.size() == 1 && !icon) icon = _items.front()->GetInventorySprite();
    }

    bool IsAsked(const Item* item) const { return std::ranges::count(_items, item, &Ref<Item>::Get) > 0; }

    Items _items;
};
template class Registered<SideObjectiveServeNItems>;

// Give so many quick services.
class SideObjectiveServeNSimpleServices : public SideObjective {
public:
    std::vector<std::string> customers, places;  // none: all

    static void Describe(Class<SideObjectiveServeNSimpleServices>& table) {
        table.Base<SideObjective>();
        table.Field<&SideObjectiveServeNSimpleServices::customers>();
        table.Field<&SideObjectiveServeNSimpleServices::places>();
    }

private:
    void Start() override {
        CountEach(Events().SimpleServiceComplete, [this](Customer* guest, OrderTargetSimple* place, bool served) {
            return served && IsListed(customers, guest) && IsListed(places, place);
        });
    }
};
template class Registered<SideObjectiveServeNSimpleServices>;

// Every order has to be brought in one go.
class SideObjectiveFullOrdersOnly : public SideObjective {
private:
    void Start() override {
        Forbid(Events().OrderService, [](Operative*, Order* order, const Items& served) {
            return !served.empty() && !(order->complete && order->success && order->isFullOrder);
        });
    }
};
template class Registered<SideObjectiveFullOrdersOnly>;

// One guest orders again and again for as long as the script lasts, and may never be left waiting too long.
class SideObjectiveServeOrderBeforeTimeout : public SideObjective {
public:
    std::string targetCustomerName;  // empty: everybody

    static void Describe(Class<SideObjectiveServeOrderBeforeTimeout>& table) {
        table.Base<SideObjective>();
        table.Field<&SideObjectiveServeOrderBeforeTimeout::targetCustomerName>();
    }

private:
    void Start() override {
        succeedAtTimelineEnd = true;
        Listen(Events().OrderComplete, [this](Order* order, bool served) {
            if (!order->customer || !IsOrderOf(*order, targetCustomerName)) return;
            served ? KeepOrdering(*order->customer) : Fail(*order);
        });
    }

    // The script waits for the guest, so its last round begins before the script's end.
    void KeepOrdering(Customer& guest) {
        if (guest.orderEvent) guest.orderEvent->IncreaseSuccessLimit();
        const Timeline* const script = M::LM()->currentTimeline;
        if (guest.HasNextOrder() || guest.orders.size() < 2 || !script || script->allEventsFinished) return;
        const size_t round = _ordersInRound.try_emplace(guest.object->name, guest.orders.size()).first->second;
        for (size_t index = 0; index < round; ++index) guest.orders.push_back(OrderedAgain(*guest.orders[index]));
    }

    void Fail(Order& order) {
        if (order.customer->orderEvent) order.customer->orderEvent->DecreaseSuccessLimit();
        order.FailOrder();
        Complete(false);
    }

    std::map<std::string, size_t> _ordersInRound;  // by guest
};
template class Registered<SideObjectiveServeOrderBeforeTimeout>;

// None of these guests may leave unserved.
class DontFailOrderSideObjective : public SideObjective {
public:
    std::vector<std::string> customerNames;  // or their beginnings; none: all

    static void Describe(Class<DontFailOrderSideObjective>& table) {
        table.Base<SideObjective>();
        table.Field<&DontFailOrderSideObjective::customerNames>();
    }

private:
    void Start() override {
        Forbid(Events().OrderComplete,
               [this](Order* order, bool served) { return !served && IsOrderOfAny(*order, customerNames); });
    }
};
template class Registered<DontFailOrderSideObjective>;

// None of these guests may be served.
class DontServeCustomersSideObjective : public SideObjective {
public:
    std::vector<std::string> customerNames;  // or their beginnings; none: all

    static void Describe(Class<DontServeCustomersSideObjective>& table) {
        table.Base<SideObjective>();
        table.Field<&DontServeCustomersSideObjective::customerNames>();
    }

private:
    void Start() override {
        Forbid(Events().OrderComplete,
               [this](Order* order, bool served) { return served && IsOrderOfAny(*order, customerNames); });
    }
};
template class Registered<DontServeCustomersSideObjective>;
