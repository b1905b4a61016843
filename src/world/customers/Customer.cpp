/*
 * Runs a guest's visit as a chain of steps whose routines come from its order target.
 * GoToOrderPoint looks for a free place there or in its queue, GoTo reserves it and sends the
 * group, and Arrive hands the guest over to the place. PerformNextAction then replaces the running
 * routine with that of the next step. After the last order come checkout and leaving, unless the
 * guest's row lets it order again. A guest whose place is missing gives up.
 */
#include "world/customers/Customer.h"

#include "core/C.Lists.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "data/balance/BalanceManager.h"
#include "engine/base/Strings.h"
#include "engine/scene/Object.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/timeline/Timeline.h"
#include "level/timeline/rows/TimelineEventORDER.h"
#include "presentation/audio/AudioManager.h"
#include "world/customers/Follower.h"
#include "world/orders/Order.h"
#include "world/orders/OrderManager.h"
#include "world/places/OrderTarget.h"
#include "world/places/OrderTargetVariantSwitch.h"
#include "world/stations/CheckoutRegister.h"

Customer::Customer() = default;
Customer::~Customer() = default;

void Customer::Init(float initialSatisfaction) {
    nextAction = CustomerAction::Occupy;
    isActive = true;
    SetSatisfaction(initialSatisfaction);
    // Has to follow SetSatisfaction, as the mood is worked out from it.
    mood = GetMood();
    orders.clear();
    currentOrderIndex = 0;
    for (PathWalker* member : Group()) member->givesWay = true;
    // Keeps the guest in the list only once, even if Init runs again for it.
    if (!C::ListContains(M::OM()->customers, this)) M::OM()->customers.push_back(this);
}

void Customer::GoToOrderPoint(OrderTarget* target, bool withFollowers) {
    if (!target) DebugManager::Log(Concat("Target for customer: ", object->name, " is null"));
    target = OrderTargetVariantSwitch::PlaceFor(*this, target);
    CustomerTarget* const place = target ? FindPlaceAt(*target) : nullptr;
    // Covers both a missing target and one without room.
    if (!place) return GiveUp();

    _boundFor = target;
    GoTo(*place, withFollowers);
}

void Customer::GoTo(CustomerTarget& place, bool withFollowers) {
    HideBubble();
    if (order) order->Deactivate();
    isWaitingForQueuedOrder = false;  // until it is there: a row that is played meanwhile must not seat it
    currentTarget = &place;
    orderTarget = place.object->Get<OrderTarget>();
    if (orderTarget) HoldUpTheScript(orderTarget->satisfactionMode != SatisfactionMode::Freeze);
    // Set before anybody sets off, so followers who come along hurry as well.
    Hurry(order && order->complete);
    // Reserved at the start and not on arrival, so the place is spoken for during the walk.
    place.Reserve(*this);
    if (withFollowers) FollowTo(place);
    WalkOrAppearAt(
        &place, [this] { Arrive(); }, walkAnimationToNextOrder);
}

// Followers come along only for ordering; a guest who queues to pay goes without them.
void Customer::MoveUpTo(QueueTarget& waitingPlace) { GoTo(waitingPlace, NeedsSeats()); }

bool Customer::NeedsSeats() const { return nextAction == CustomerAction::Occupy || IsCurrentOrderQueued(); }

CustomerTarget* Customer::FindPlaceAt(OrderTarget& target) {
    // A place that this guest holds, or is bound for while it has no customer, is used again
    // without asking for a free one.
    if (target.IsHeldBy(*this) || (orderTarget == &target && !target.customer)) return &target;

    // With nothing free, the last waiting place is cleared and the target is asked once more.
    if (!target.GetCustomerTarget()) QueueTarget::ClearQueueTarget(target.GetLastQueueTarget());
    if (CustomerTarget* place = target.GetCustomerTarget()) return place;
    if (!target.customer && !target.virtualCustomer && target.TakesGuests()) return &target;  // though it is dirty
    DebugManager::LogWarning(Concat("There is no room for ", object->name, " at ", target.object->name));
    return nullptr;
}

void Customer::Arrive() {
    if (!currentTarget) return GiveUp();
    // A guest whose order still waits for its row must not start the place's usual steps yet.
    if (IsCurrentOrderQueued()) return BeginWaitingForQueuedOrder();
    currentTarget->Interact(*this);
}

void Customer::PerformAction(CustomerAction action) {
    nextAction = action;
    PerformNextAction();
}

void Customer::PerformNextAction() {
    using enum CustomerAction;
    StopAllRoutines();
    // Relies on the order of the enum: everything from Leave on ends the visit, and only Leave
    // itself is unforced. It comes before the test for a place, as leaving needs none.
    if (nextAction >= Leave) return Finish(nextAction != Leave);
    if (!orderTarget) return GiveUp();  // the place has vanished

    switch (nextAction) {
        case Occupy:
            TakePlace();
            return Begin(orderTarget->Occupy(this), false);
        case Think:
            return Begin(orderTarget->Think(this), false);
        case Order:
            M::EM()->OnCustomerOrder(this);
            if (order) order->Activate();
            return Begin(orderTarget->Order(this), true);
        case Consume:
            return Begin(orderTarget->Consume(this), false);
        case ProceedToCheckout:
            // With two orders the index goes from 0 to 1 and the guest goes on to the second; the
            // next time it becomes 2, and the guest goes to pay.
            if (++currentOrderIndex < std::ssize(orders)) return GoOnToNextOrder();
            return Begin(orderTarget->ProceedToCheckout(this), false);
        // Only Checkout is left for this case.
        default:
            M::EM()->OnCustomerCheckout(this);
            return Begin(orderTarget->Checkout(this), true);
    }
}

void Customer::Begin(Routine step, bool drains) {
    _satisfactionDropAllowed = drains;
    // nextAction already names the following step when the routine is started.
    Advance();
    StartRoutine(std::move(step));
}

void Customer::Advance() {
    // None is the last value and stays, as there is nothing after it.
    if (nextAction != CustomerAction::None) nextAction = CustomerAction{static_cast<int>(nextAction) + 1};
}

// Undoes the step that Advance took: Consume gives Order. At Occupy it stays Occupy and does not
// go below 0.
CustomerAction Customer::CurrentAction() const { return CustomerAction{std::max(static_cast<int>(nextAction) - 1, 0)}; }

// Runs when the guest sits down, not when it reserves, so followers share the order target only
// from here on. A place that stays occupied is noted once, and ReleasePlaces gives it back when
// the guest leaves.
void Customer::TakePlace() {
    for (Follower* follower : followers)
        if (follower) follower->orderTarget = orderTarget;
    // The key only had to admit the guest, and it is in now.
    key = nullptr;
    if (orderTarget->stayOccupied && !C::ListContains(_occupiedTargets, orderTarget.Get()))
        _occupiedTargets.push_back(orderTarget);
    visitedTargetsTypes.push_back(orderTarget->type);
}

void Customer::Finish(bool forced) {
    // Renewal goes before leaving, even a forced one, so a renewable guest who ran out of hearts
    // orders again.
    if (IsRenewable()) return Begin(DelayedOrder(CustomerAction::Order), false);
    Advance();
    Leave(forced);
}

bool Customer::IsRenewable() const { return orderEvent && orderEvent->Renewable(); }

Routine Customer::DelayedOrder(CustomerAction delayedAction) {
    HideBubble();
    LeaveWaitingPlace();  // or the queue would call it meanwhile
    const std::string placeName = currentTarget ? currentTarget->object->name : "";
    co_await Seconds(M::BM()->GetValue("simpleServiceRenewDelay", placeName));

    if (order) order->Renew();
    GetConsumeAnimations();
    paid = false;
    const CheckoutRegister* const till = M::LM()->GetCheckoutRegister();
    // A guest at an ordinary place stays there and goes on with the given step. One from the till,
    // or without an order target, has to find a place again and starts with Occupy.
    if (orderTarget && !(till && till->IsCheckoutLine(orderTarget))) {
        orderTarget->DisplayConsumeEffects(false);
        nextAction = delayedAction;
        co_return GoToOrderPoint(orderTarget, true);
    }
    Vacate();  // the till; or nothing, as it ran out of hearts in a queue
    orderTarget = nullptr;
    nextAction = CustomerAction::Occupy;
    GoToOrderPoint(order ? ChooseTargetFor(*order) : nullptr, true);
}

void Customer::Pay(bool playPaySound) {
    M::EM()->OnCustomerPaid(this);
    if (playPaySound) M::AM()->PlaySound(GameSoundMarker::useCash, object);
    if (const auto gameplay = M::LM()->MainGameplay()) gameplay->AddScore(*this);
    // Set last, so the event and the score are handled before the guest counts as paid.
    paid = true;
}

void Customer::HoldUpTheScript(bool holds) {
    Timeline* const script = M::LM()->currentTimeline;
    if (!script) return;
    if (holds) {
        script->TryAddActiveCustomer(this);
    } else {
        script->RemoveActiveCustomer(this);
    }
}
