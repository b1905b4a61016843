/*
 * Takes a guest and its followers out of the level, either on foot to an exit or at once. Leave
 * picks the exit, gives up the places, fails an unfinished order, takes the guest off the list of
 * customers and sends the group to the door. Whoever still has to walk is entered in Departures,
 * and the guest's entry is removed when it despawns.
 */
#include "world/customers/Customer.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "engine/base/Strings.h"
#include "engine/scene/Object.h"
#include "level/LevelManager.h"
#include "world/customers/Departures.h"
#include "world/customers/Follower.h"
#include "world/orders/Order.h"
#include "world/orders/OrderManager.h"
#include "world/places/OrderTarget.h"
#include "world/stations/CheckoutRegister.h"

void Customer::Leave(bool forced) {
    _satisfactionDropAllowed = false;
    isWaitingForQueuedOrder = false;
    HideBubble();
    if (forced && !paid) M::EM()->OnCustomerHeartsChange(this, 0);  // who pays aboard a boat is sent off, too
    if (!Current()) DebugManager::Log(Concat("Failed to set customer's position: ", object->name));
    MoveToCurrentTarget();

    CustomerTarget* const door = WayOut(forced);
    ReleasePlaces(forced);
    FailOrder();
    std::erase(M::OM()->customers, this);
    GoToDespawnPoint(door);
    // Comes last, when this guest is off the list and has given up its places.
    if (CheckoutRegister* till = M::OM()->checkoutRegister) till->UpdateQueue();
}

// Goes straight to Leave and not through Finish, so that even a renewable guest goes. With None
// set, Advance no longer moves nextAction.
void Customer::GiveUp() {
    StopAllRoutines();
    nextAction = CustomerAction::None;
    Leave(true);
}

// The place's own exits come before the level's, and its forced exit counts only for a forced
// leave. A guest without an order target takes the level's forced exit even if it leaves of its
// own accord. Null is possible, and the group then despawns on the spot.
CustomerTarget* Customer::WayOut(bool forced) const {
    if (orderTarget && forced && orderTarget->forcedDespawnPoint) return orderTarget->forcedDespawnPoint;
    if (orderTarget && orderTarget->despawnPoint) return orderTarget->despawnPoint;
    const LevelManager& level = *M::LM();
    return (forced || !orderTarget) && level.globalForceDespawn ? level.globalForceDespawn : level.globalDespawn;
}

void Customer::ReleasePlaces(bool forced) {
    LeaveWaitingPlace();
    Vacate();
    // The list is emptied before the loop, so nothing that a release sets off can change it
    // underneath.
    for (OrderTarget* kept : std::exchange(_occupiedTargets, {})) {
        if (!kept || !kept->IsHeldBy(*this)) continue;  // it may be somebody else's by now
        if (forced) kept->SetDirty(kept->cleanable);
        kept->ForceRelease();
    }
    if (orderTarget && orderTarget->IsHeldBy(*this)) orderTarget->ForceRelease();  // it never got there
}

void Customer::LeaveWaitingPlace() {
    auto* const place = currentTarget.As<QueueTarget>();
    // Only a pure waiting place is meant: one that is also an order target is left to Vacate, and
    // one that another guest has taken stays untouched.
    if (!place || currentTarget.As<OrderTarget>() || place->customer != this) return;
    place->customer = nullptr;
    place->CallNext();
}

// Standing up happens in any case, but the place is released only if it still names this guest as
// its customer. orderTarget itself stays set; callers that send the guest elsewhere clear it
// afterwards.
void Customer::Vacate() {
    FollowersRelease();
    _isAllowedToLeave = true;
    if (!orderTarget) return;
    orderTarget->StandUp(*this);
    if (orderTarget->customer != this) return;
    orderTarget->DisplayConsumeEffects(false);
    orderTarget->TryRelease();
}

void Customer::FailOrder() {
    if (order) order->CompleteOrder(false, false);
}

void Customer::GoToDespawnPoint(CustomerTarget* target) {
    HoldUpTheScript(false);
    if (!target) return DespawnGroup();
    Hurry(true);

    for (int i = 0; i < std::ssize(followers); ++i) {
        Follower* const follower = followers[i];
        if (!follower) continue;
        follower->WalkOrAppearAt(
            &target->PlaceOfFollower(i), [follower] { follower->Despawn(); }, walkAnimationToNextOrder);
        // WalkOrAppearAt can run the callback at once, and whoever has despawned by then must not
        // be listed as departing.
        if (!follower->IsDestroyed()) Departures::Add(*follower->object);
    }
    WalkOrAppearAt(
        target, [this] { Despawn(); }, walkAnimationToNextOrder);
    if (!IsDestroyed()) Departures::Add(*object);
}

void Customer::InstantLeave() {
    StopAllRoutines();
    HideBubble();
    // Not forced, so the places it kept are released without being made dirty.
    ReleasePlaces(false);
    FailOrder();
    HoldUpTheScript(false);
    DespawnGroup();
}

void Customer::DespawnGroup() {
    for (Follower* follower : followers)
        if (follower) follower->Despawn();
    Despawn();
}

void Customer::Despawn() {
    // DespawnGroup can get here without Leave, so the guest is taken off the list here too; if it
    // is already gone, nothing happens.
    std::erase(M::OM()->customers, this);
    Departures::Remove(*object);
}
