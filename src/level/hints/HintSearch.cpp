/*
 * Finds what to tap for one guest, by what the guest is doing now. GetObjectToHint branches on the
 * guest's action and hands on to another guest when this one can only wait, or waits for a place
 * that somebody holds. A guest is taken off _unchecked when looked at, which is what ends the
 * recursion. For an order, the wanted items get a candidate station and a score each, and the best
 * score wins. Cleaning items and ordered items share the same walk back through the recipes,
 * GetFirstStepItemMaker.
 */
#include "level/hints/HintSearch.h"

#include "core/M.h"
#include "engine/base/Strings.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/controls/Button.h"
#include "level/LevelManager.h"
#include "world/customers/Customer.h"
#include "world/customers/Follower.h"
#include "world/operatives/Operative.h"
#include "world/orders/Order.h"
#include "world/orders/OrderManager.h"
#include "world/places/KeySetter.h"
#include "world/places/OrderTargetOccupiable.h"
#include "world/places/OrderTargetVariantSwitch.h"
#include "world/stations/CheckoutRegister.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/ServicePoint.h"
#include "world/stations/Stocker.h"

namespace {

// The guest who holds a place, or whose companion still sits there.
Customer* HolderOf(const OrderTarget& place) {
    if (place.customer) return place.customer;
    const auto* const table = dynamic_cast<const OrderTargetOccupiable*>(&place);
    const auto* const follower = table && !table->occupants.empty() ? table->occupants.front().As<Follower>() : nullptr;
    return follower ? follower->customer.Get() : nullptr;
}

// None when its operative is going there, or serving there, already.
ServicePoint* GetServicePoint(const Order& order) {
    const OrderTarget* const place = order.customer->orderTarget;
    ServicePoint* const point = place ? place->servicePoint.Get() : nullptr;
    const Operative* const waiter = point ? M::LM()->GetOperativeByRole(point->Role()) : nullptr;
    if (!waiter || waiter->HasTargetInSchedule(point)) return nullptr;
    return point->IsWorking() && waiter->Current() == point->node ? nullptr : point;
}

// The place of a guest who wants what is in the way on a full tray, or else its slot.
Component* GetStepToFreeTray(const Items& wanted, const Operative& operative) {
    const Item* const spare = operative.GetFirstInventoryItemNotInList(wanted);
    if (const Order* other = M::OM()->FindActiveOrderContainingItem(spare)) return other->customer->orderTarget;
    const int slot = operative.GetFirstIndexOfInventoryItemNotInList(wanted);
    // Slots count from 0 but their objects from 1: slot 0 is Slot_01.
    const Object* const view = slot < 0 ? nullptr : Scenes::FindObject(Concat("Slot_0", slot + 1));
    return view ? view->Get<Button>() : nullptr;
}

// The till, unless the guest pays at a place of its own.
Component* WhereToBill(const Customer& guest) {
    CheckoutRegister* const till = M::LM()->GetCheckoutRegister();
    if (till && till->IsCheckoutLine(guest.orderTarget)) return till;
    return guest.orderTarget;
}

bool Outranks(const HintScore& score, const HintScore& best) {
    // The mark is compared first: marked with 1 beats unmarked with 150. Equal scores do not
    // outrank, so the earlier item stays.
    return std::pair(score.topPriority, score.priority) > std::pair(best.topPriority, best.priority);
}

}  // namespace

bool HintSearch::IsReadyToServe(const Order& order) {
    const Operative* const main = M::LM()->GetMainOperative();
    // All that is left has to be at hand: two of three items do not count as ready.
    return main && order.GetItemsToServe(*main).size() == order.itemsLeft.size();
}

Customer* HintSearch::GetLowestSatisfactionCustomer(const std::vector<Customer*>& customers) {
    Customer* lowest = nullptr;
    // Guests at 0 or below are passed over, and of equals the first is taken.
    for (Customer* guest : customers)
        if (guest && guest->satisfaction > 0 && (!lowest || guest->satisfaction < lowest->satisfaction)) lowest = guest;
    return lowest;
}

std::pair<OperativeTarget*, Item*> HintSearch::GetTargetToClean() {
    for (const OrderTarget* place : M::OM()->orderPoints)
        if (place && place->NeedsCleaning()) return {place->servicePoint, place->cleaningItem};
    return {};
}

Hint HintSearch::GetObjectToHint(Customer* customer) {
    if (!customer) return {};
    std::erase(_unchecked, customer);

    switch (customer->CurrentAction()) {
        case CustomerAction::Occupy:
        case CustomerAction::ProceedToCheckout:
            return ForQueuingCustomer(*customer);
        case CustomerAction::Order:
            if (!customer->order || !customer->order->active) return {};
            return {GetOperativeTargetByPriority(*customer->order), customer};
        case CustomerAction::Checkout:
            return {WhereToBill(*customer), customer};
        default:
            // Cleaning comes first, as this guest's action has no step of its own; then the next
            // neediest is asked.
            for (OrderTarget* place : M::OM()->orderPoints)
                if (Component* step = place ? GetFirstStepCleaningTarget(*place) : nullptr) return {step, customer};
            return ForNextCustomer();
    }
}

Hint HintSearch::ForNextCustomer() { return GetObjectToHint(GetLowestSatisfactionCustomer(_unchecked)); }

Hint HintSearch::ForQueuingCustomer(Customer& customer) {
    auto* const spot = customer.currentTarget.As<QueueTarget>();
    if (!spot || spot == customer.orderTarget.Get() || customer.isWaitingForQueuedOrder) return ForNextCustomer();
    // A step of null still counts as an answer, such as while the cleaning is under way: no hint
    // is given then, and no blocker is looked at.
    if (const auto step = GetStepToOpenPlace(customer.key)) return {*step, &customer};

    std::vector<Customer*> blockers;
    for (OrderTarget* place : M::OM()->GetOrderTargetsByQueueTarget(spot)) {
        if (!place->customer && place->isDirty) return {GetFirstStepCleaningTarget(*place), &customer};
        // Only holders not yet looked at count, or two guests could send the search back and forth
        // without end.
        if (Customer* holder = HolderOf(*place); std::ranges::count(_unchecked, holder) > 0) blockers.push_back(holder);
    }
    // Helping the neediest holder is what frees the place; without any, the null guest gives an
    // empty hint.
    return GetObjectToHint(GetLowestSatisfactionCustomer(blockers));
}

// The key's station while there is room for another place; else the cleaning that brings a key back, which may
// be under way already. Nothing when neither is the way.
std::optional<Component*> HintSearch::GetStepToOpenPlace(Item* key) {
    if (!key) return {};
    auto* const setter = key->object->Get<KeySetter>();
    const auto* const rack = key->object->Get<Stocker>();
    if (setter && setter->PredictSuccess() && (!rack || rack->Count() > 0)) return setter;
    for (OrderTarget* place : M::OM()->orderPoints)
        if (place && place->key && place->isDirty) return GetFirstStepCleaningTarget(*place);
    return {};
}

Component* HintSearch::GetFirstStepCleaningTarget(OrderTarget& place) {
    if (!place.isDirty || place.isBeingCleaned) return nullptr;
    if (!place.cleaningItem) return &place;
    HintScore unused;
    if (ItemMaker* source = GetFirstStepItemMaker(place.cleaningItem, unused)) return source;
    const Operative* const main = M::LM()->GetMainOperative();
    // No source can also mean that the item is already carried, and then the place is next.
    return main && main->HasInventoryItem(place.cleaningItem) ? &place : nullptr;
}

Component* HintSearch::GetOperativeTargetByPriority(const Order& order) {
    const Customer& guest = *order.customer;
    const CustomerTarget* const place = guest.orderTarget ? guest.orderTarget.Get() : guest.currentTarget.Get();
    const Items wanted = place ? place->GetOrderItems() : Items{};
    if (wanted.empty()) return guest.orderTarget;

    const Operative* const main = M::LM()->GetMainOperative();
    OperativeTarget* chosen = nullptr;
    // Below 0, so that an item with no points still gets chosen over nothing.
    HintScore best{.priority = -1};
    for (Item* item : wanted) {
        HintScore score;
        OperativeTarget* const candidate = GetOperativeTarget(order, item, score);
        // A score above 0 means there is still work on the item, for which a full tray may have no
        // room. If no way to free it is found, the loop goes on.
        if (main && main->IsTrayFull() && score.priority > 0)
            if (Component* step = GetStepToFreeTray(wanted, *main)) return step;
        if (!Outranks(score, best)) continue;
        best = score;
        // Null may win too, when the top item is under way, and then nothing is hinted.
        chosen = candidate;
    }
    return chosen;
}

OperativeTarget* HintSearch::GetOperativeTarget(const Order& order, Item* item, HintScore& score) {
    // The count in the order is how many may be carried: for two of an item, one on the tray is
    // still below it.
    if (const ItemMaker* maker = GetFirstStepItemMaker(item, score, order.GetItemCount(item))) {
        const auto* const cooker = maker->object->Get<ItemCooker>();
        return cooker && cooker->IsOccupied() ? nullptr : maker->GetStation();
    }
    // No step is left for this item, but serving waits until the whole order is ready.
    return IsReadyToServe(order) ? GetServicePoint(order) : nullptr;
}
