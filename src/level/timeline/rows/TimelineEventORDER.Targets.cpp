/*
 * Finds the place in the scene that a word of the script stands for. GetOrderTarget tries the word
 * as an object name, then as a category from the table, then as the tag of a variant switch.
 * Within a category a list of preferences decides, and the order in which the places were found
 * breaks ties. The lookup is no mere query: it may clear the last spot of a full queue to make
 * room for the guest.
 */
#include "level/timeline/rows/TimelineEventORDER.h"

#include "core/M.h"
#include "engine/scene/Scenes.h"
#include "level/LevelManager.h"
#include "level/timeline/rows/Stage.h"
#include "world/customers/Customer.h"
#include "world/items/Item.h"
#include "world/paths/Node.h"
#include "world/places/OrderTargetBoat.h"
#include "world/places/OrderTargetChangingRoom.h"
#include "world/places/OrderTargetSimple.h"
#include "world/places/OrderTargetTable.h"
#include "world/places/OrderTargetVariantSwitch.h"
#include "world/stations/CheckoutRegister.h"
#include "world/stations/ServicePoint.h"

namespace {

using Places = std::vector<OrderTarget*>;

template <class Kind>
Places AllOf() {
    const auto found = Scenes::FindAll<Kind>();
    return {found.begin(), found.end()};
}

template <class Kind, OrderTargetType TYPE>
Places AllOfType() {
    Places places = AllOf<Kind>();
    std::erase_if(places, [](const OrderTarget* place) { return place->type != TYPE; });
    return places;
}

Places TablesFromTheDoor() {
    Places tables = AllOf<OrderTargetTable>();
    std::erase_if(tables, [](const OrderTarget* table) { return table->type == OrderTargetType::Visit; });
    // Without a door or its node the tables stay in the order in which they were found. A table
    // that gives no distance counts as infinitely far and goes last, and the stable sort keeps
    // equally distant ones in their found order.
    const CustomerTarget* const door = M::LM()->globalSpawn;
    if (door && door->node)
        std::ranges::stable_sort(
            tables, {}, [&](OrderTarget* table) { return table->GuideDistance(*door->node).value_or(INFINITY); });
    return tables;
}

Places LinesAtTheTill() {
    const CheckoutRegister* const till = M::LM()->GetCheckoutRegister();
    const OrderTarget* const head = till ? till->object->Get<OrderTarget>() : nullptr;
    Places lines;
    if (!head) return lines;
    for (const QueueTarget* place : head->queueTargets)
        if (OrderTarget* const line = place ? place->object->Get<OrderTarget>() : nullptr) lines.push_back(line);
    return lines;
}

struct Category {
    std::string_view word;
    Places (*find)();
};

constexpr Category CATEGORIES[] = {
    {"TABLE", TablesFromTheDoor},
    {"VISIT", AllOfType<OrderTargetTable, OrderTargetType::Visit>},
    {"CLOTHES", AllOfType<OrderTargetChangingRoom, OrderTargetType::ChangingRoom>},
    {"HOTEL", AllOfType<OrderTargetChangingRoom, OrderTargetType::HotelRoom>},
    {"FUNERAL", AllOfType<OrderTargetChangingRoom, OrderTargetType::Funeral>},
    {"MEASURE_SPOT", AllOfType<OrderTarget, OrderTargetType::MeasureSpot>},
    {"BOAT", AllOf<OrderTargetBoat>},
    {"SIMPLE_SERVICE", AllOf<OrderTargetSimple>},
    {"CASH", LinesAtTheTill},
};

// Who looks for a place. The guest may not have been made yet.
struct Party {
    bool Fits(const OrderTarget& place) const { return !place.locked && place.Capacity() >= size; }
    bool Fills(const OrderTarget& place) const { return !place.locked && place.Capacity() == size; }
    bool HasKey() const { return guest && guest->key; }
    // A place without a key opens to anybody. One with a key needs a guest who holds that same
    // key, so a party whose guest has not been made yet does not pass.
    bool Opens(const OrderTarget& place) const { return !place.key || (guest && place.key.Get() == guest->key.Get()); }

    const Customer* guest;
    int size;
};

// The best first: the first that any candidate passes decides.
constexpr bool (*PREFERENCES[])(const Party&, const OrderTarget&) = {
    [](const Party& party, const OrderTarget& place) { return party.guest && place.customer.Get() == party.guest; },
    [](const Party& party, const OrderTarget& place) {
        return party.guest && place.virtualCustomer.Get() == party.guest;
    },
    [](const Party& party, const OrderTarget& place) {
        return party.Fills(place) && party.Opens(place) && !place.IsReserved();
    },
    [](const Party& party, const OrderTarget& place) {
        return party.Fits(place) && party.Opens(place) && !place.IsReserved();
    },
    [](const Party& party, const OrderTarget& place) { return party.Fills(place) && party.Opens(place); },
    [](const Party& party, const OrderTarget& place) { return party.Fits(place) && party.Opens(place); },
    [](const Party& party, const OrderTarget& place) { return party.Fits(place) && !party.HasKey(); },
};

// The outer loop runs over the preferences, so a better match further down the list beats a weaker
// one at its head. For a party of two, a free table for two wins over a free table for four listed
// before it; when the table for two is reserved, the free one for four wins, since reserved places
// are tried later.
OrderTarget* ChoosePlace(const Party& party, const Places& all) {
    Places ready = all;
    // When this leaves nothing, the loop below falls back on the whole list, so a guest may be
    // sent to a place that still needs cleaning rather than to none.
    std::erase_if(ready, [&](const OrderTarget* place) {
        return !party.Fits(*place) || (place->NeedsCleaning() && place->servicePoint);
    });
    for (const auto passes : PREFERENCES)
        for (OrderTarget* place : ready.empty() ? all : ready)
            if (passes(party, *place)) return place;
    return nullptr;
}

OrderTarget* RackOf(std::string_view category) {
    for (const OrderTargetVariantSwitch* rack : Scenes::FindAll<OrderTargetVariantSwitch>())
        if (rack->object->tag == category) return rack->object->Get<OrderTarget>();
    return nullptr;
}

}  // namespace

bool TimelineEventORDER::IsCategory(std::string_view word) {
    return std::ranges::count(CATEGORIES, word, &Category::word) > 0;
}

Places TimelineEventORDER::GetTargetsInCategory(std::string_view category) {
    const auto found = std::ranges::find(CATEGORIES, category, &Category::word);
    return found == std::end(CATEGORIES) ? Places() : found->find();
}

OrderTarget* TimelineEventORDER::GetOrderTarget(std::string_view category, int groupSize) {
    if (OrderTarget* const named = Stage::FindOfName<OrderTarget>(category)) return named;
    OrderTarget* place = ChoosePlace({_customer, groupSize}, GetTargetsInCategory(category));
    // An unknown word gives an empty list of places and so arrives here, as does a category in
    // which no place passed.
    if (!place && !category.empty()) place = RackOf(category);
    if (!place) return nullptr;

    // A guest who keeps their own place needs no room, and must not be the one who makes it.
    const Customer* const guest = _customer;
    const bool isOwn = guest && (place->customer.Get() == guest || place->virtualCustomer.Get() == guest ||
                                 place->QueueContainsTarget(guest->currentTarget.As<QueueTarget>()));
    if (!isOwn && !place->GetFreeQueueTarget(true)) QueueTarget::ClearQueueTarget(place->GetLastQueueTarget());
    return place;
}
