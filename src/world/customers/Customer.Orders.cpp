/*
 * Takes a guest from one order to the next, including orders that wait for a timeline row of their
 * own. PlayOrder makes an order current, then either goes on at the same place or gives it up and
 * sends the group to another. For a queued order the guest goes to the place and waits there,
 * until CheckForQueuedOrder finds that the timeline has played the row.
 */
#include "world/customers/Customer.h"

#include "core/M.h"
#include "level/LevelManager.h"
#include "level/timeline/Timeline.h"
#include "level/timeline/rows/Stage.h"
#include "level/timeline/rows/TimelineEventORDER.h"
#include "world/orders/Order.h"
#include "world/places/OrderTarget.h"
#include "world/places/OrderTargetOccupiable.h"
#include "world/places/OrderTargetVariantSwitch.h"

void Customer::GoOnToNextOrder() {
    if (IsCurrentOrderQueued()) return WaitForQueuedOrder();
    PlayOrder(orders[currentOrderIndex], false);
}

void Customer::PlayOrder(std::shared_ptr<Order> next, bool allowSatisfactionDrop) {
    order = std::move(next);
    isWaitingForQueuedOrder = false;
    // Needs the new order to be set already, as it reads the items from it.
    GetConsumeAnimations();

    OrderTarget* const target = ChooseTargetFor(*order);
    nextAction = CustomerAction::Occupy;
    _satisfactionDropAllowed = allowSatisfactionDrop;
    if (!orderTarget) return currentTarget->Interact(*this);  // it shows its key, and its queue will call it
    if (target == orderTarget) return target->Interact(*this);

    // A place that stays occupied is only noted for later, any other cleanable one gets dirty now.
    // This has to come before orderTarget is cleared.
    if (orderTarget->cleanable && orderTarget->stayOccupied) {
        dirtyTargets.push_back(orderTarget);
    } else if (orderTarget->cleanable) {
        orderTarget->SetDirty(true);
    }
    Vacate();
    // If no place is found next, the guest gives up without an order target, so the old place is
    // not released a second time.
    orderTarget = nullptr;
    GoToOrderPoint(target, true);
}

// The key comes first, as it decides which places would have this guest.
OrderTarget* Customer::ChooseTargetFor(const Order& wanted) {
    if (!orderEvent) return nullptr;
    orderEvent->SetCustomerKey(wanted.orderKeyName);
    const std::string& category = wanted.orderTargetCategory;
    // An order that names no category stays with the target that the guest was last sent to.
    if (category.empty()) return _boundFor;
    return OrderTargetVariantSwitch::PlaceFor(*this, orderEvent->GetOrderTarget(category, GroupSize()));
}

// A rack is named in place of what it will put out, and where nobody has a seat one place is as good as the next.
bool Customer::WouldOrderAt(const OrderTarget& place) const {
    // Once all orders are done the last one counts: with two orders and index 2, OrdersLeft() is
    // 0.
    const Order* const next = OrdersLeft() > 0 ? orders[currentOrderIndex].get() : order.get();
    const auto* const named = next ? Stage::FindOfName<OrderTarget>(next->orderTargetCategory) : nullptr;
    return !named || named == &place || !named->TakesGuests() || !named->object->Get<OrderTargetOccupiable>();
}

void Customer::SetTimelineId(std::string id) {
    timelineId = std::move(id);
    if (Timeline* script = M::LM()->currentTimeline)
        script->onQueuedEventPlayed.Subscribe(this, &Customer::CheckForQueuedOrder);
}

bool Customer::IsCurrentOrderQueued() const {
    return OrdersLeft() > 0 && std::ranges::count(queuedOrdersIndexes, currentOrderIndex) > 0;
}

bool Customer::QueuedOrderPlayed() const {
    const Timeline* const script = M::LM()->currentTimeline;
    if (!script) return false;
    const auto played = script->customerQueuedOrderPlayed.find(timelineId);
    // One number for each guest covers all orders up to it: 2 means that orders 0, 1 and 2 have
    // been played.
    return played != script->customerQueuedOrderPlayed.end() && played->second >= currentOrderIndex;
}

// At the place of that order.
void Customer::WaitForQueuedOrder() {
    if (QueuedOrderPlayed()) return PlayOrder(orders[currentOrderIndex], false);

    OrderTarget* const target = ChooseTargetFor(*orders[currentOrderIndex]);
    _satisfactionDropAllowed = false;
    // Moves nextAction on without starting a step. PlayOrder sets it back to Occupy once the row
    // is played.
    Advance();
    if (target == orderTarget) return BeginWaitingForQueuedOrder();
    Vacate();
    orderTarget = nullptr;
    GoToOrderPoint(target, true);
}

void Customer::BeginWaitingForQueuedOrder() {
    isWaitingForQueuedOrder = true;
    Idle();
    // Started directly and not through PerformNextAction, so nextAction stays as it is during the
    // wait.
    if (orderTarget) StartRoutine(orderTarget->Occupy(this));
    // The row may have been played during the walk, when GoTo had cleared the flag and the event
    // was passed over.
    CheckForQueuedOrder();
}

void Customer::CheckForQueuedOrder() {
    if (!isWaitingForQueuedOrder || OrdersLeft() <= 0 || !QueuedOrderPlayed()) return;
    if (!currentTarget) return GiveUp();  // the place has vanished
    // Hearts may drain from the start only for a guest who is still in a waiting place.
    PlayOrder(orders[currentOrderIndex], !orderTarget);
}
