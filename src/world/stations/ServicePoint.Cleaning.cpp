/*
 * Cleans a place, either through an operative's timed visit or at once without one. Both ways meet
 * in MakeClean, which clears the dirt, lets the next guest come, returns a key if there is one and
 * then closes the visit. A place may be removed at the end of this, so the order of those steps
 * matters.
 */
#include "world/stations/ServicePoint.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "level/BoosterManager.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "world/items/ItemFlights.h"
#include "world/operatives/Operative.h"
#include "world/orders/OrderManager.h"
#include "world/places/KeySetter.h"
#include "world/places/OrderTarget.h"
#include "world/places/OrderTargetSlot.h"
#include "world/stations/Stocker.h"

namespace {

// One that was built in a slot goes with its holder.
void Remove(Object& place) {
    // A built place sits two levels below its slot: the slot holds the holder, and the holder
    // holds the place. Without that slot only the place itself is destroyed.
    Object* const holder = place.Parent();
    const bool isBuilt = holder && holder->Parent() && holder->Parent()->Get<OrderTargetSlot>();
    (isBuilt ? *holder : place).Destroy();
}

}  // namespace

// Bringing fresh towels counts as a service.
InteractionType ServicePoint::CleaningType() const {
    return Place()->cleaningItem ? InteractionType::Service : InteractionType::Cleaning;
}

void ServicePoint::StartCleaning(Callback onFinish) {
    if (const Item* supply = Place()->cleaningItem) {
        // Without the needed supply the place stays dirty, but the visit still ends properly, so
        // the operative is released.
        if (!operative->HasInventoryItem(supply)) return OnCleanFinish(onFinish, InteractionType::Cleaning);
        operative->RemoveInventoryItem(supply);
    }
    StartRoutine(Clean(operative, std::move(onFinish)));
}

Routine ServicePoint::Clean(Ref<Operative> worker, Callback onFinish) {
    // Settled before the wait, so the type reported at the end is the one that the visit began
    // with.
    const InteractionType type = CleaningType();
    // Turns away other visits in Interact during the wait. Both ways out of this routine clear it
    // again.
    Place()->isBeingCleaned = true;
    PlayInteractionAnimation(worker, cleanAnimation);
    const Object& timed = cleaningServicePointParent ? *cleaningServicePointParent->object : *object;
    co_await Seconds(M::BoosterManager()->GetValue("cleaningTime", timed));

    if (IsDirty()) co_return MakeClean(onFinish, type);
    Place()->isBeingCleaned = false;  // somebody else was quicker
    onFinish();
}

void ServicePoint::SelfClean(Callback onFinish) {
    if (Place()) MakeClean(onFinish, CleaningType());
}

void ServicePoint::MakeClean(const Callback& onFinish, InteractionType type) {
    OrderTarget& place = *Place();
    if (const auto gameplay = M::LM()->MainGameplay()) gameplay->SetCleaningFlag();
    place.SetDirty(false);
    place.isBeingCleaned = false;
    // A place with a key calls nobody here, since ReturnKey may be about to remove it.
    if (!place.IsReserved() && !place.key) place.CallCustomerFromQueue();
    if (auto* const speaker = object->Get<BubbleSpeaker>()) speaker->HideCurrentBubble();

    ReturnKey();
    OnCleanFinish(onFinish, type);
    // ReturnKey may already have removed the object through Despawn, hence the check against doing
    // it twice.
    if (destroyAfterClean && !IsDestroyed()) Remove(*object);
}

void ServicePoint::OnCleanFinish(const Callback& onFinish, InteractionType type) {
    if (const auto gameplay = M::LM()->MainGameplay()) gameplay->CheckSeriesBonus(type);
    HandlePostInteractionTarget(InteractionType::Default);
    if (onFinish) onFinish();
}

// A place that was opened with a key from a stock goes when the key is back.
void ServicePoint::ReturnKey() {
    const Item* const key = Place()->key;
    if (!key || !key->object->Get<KeySetter>()) return;
    const Ref<Stocker> rack = key->object->Get<Stocker>();
    // With no rack to take the key back, the place stays and calls its next guest.
    if (!rack) return Place()->CallCustomerFromQueue();

    // The flight may outlast the rack, so the callback tests it again. The stock grows only when
    // the key lands, while the place goes without waiting for that.
    ItemFlights::Fly(key->GetSceneSprite(), *object, *rack->object, [rack] {
        if (!rack) return;
        rack->Increment();
        rack->RefreshDisplay();
    });
    Despawn();
}

// The place leaves the order points and the operative's schedule before it is destroyed, so
// neither keeps pointing at it. Listeners are told while the object still exists.
void ServicePoint::Despawn() {
    std::erase(M::OM()->orderPoints, Place());
    object->SetActive(false);
    if (operative) operative->DeleteTargetFromSchedule(this);
    M::EM()->OnServicePointDespawned(this);
    Remove(*object);
}
