/*
 * Looks after the place itself: who may take it, how it is released to the next in the queue, and
 * whether it is dirty. `Reserve` binds a guest, `Interact` starts the visit on arrival, and
 * `Release` gives the place up and calls the next guest. `SetDirty` is the one way in which dirt
 * changes, and keeps the cleaning item, score, bubble, picture and events in step with `isDirty`.
 * `Init` has to run before play, as it sets up the queue numbers and the first look of the
 * objects.
 */
#include "world/places/OrderTarget.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "data/balance/BalanceManager.h"
#include "engine/base/Random.h"
#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "ui/UIManager.h"
#include "world/customers/Customer.h"
#include "world/customers/Follower.h"
#include "world/orders/Order.h"
#include "world/stations/OrderTerminal.h"
#include "world/stations/ServicePoint.h"

template class Registered<OrderTarget>;

void OrderTarget::Describe(Class<OrderTarget>& table) {
    // The fields of the queue come with the base. What changes during play, such as `locked` or
    // `isDirty`, is not listed.
    table.Base<QueueTarget>();
    table.Field<&OrderTarget::type>();
    table.Field<&OrderTarget::paymentType>();
    table.Field<&OrderTarget::satisfactionMode>();
    table.Field<&OrderTarget::spawnPoint>();
    table.Field<&OrderTarget::despawnPoint>();
    table.Field<&OrderTarget::forcedDespawnPoint>();
    table.Field<&OrderTarget::queueDestination>();
    table.Field<&OrderTarget::stayOccupied>();
    table.Field<&OrderTarget::terminal>();
    table.Field<&OrderTarget::followerTargetsAfterRelease>();
    table.Field<&OrderTarget::autoServeFlyingTarget>();
    table.Field<&OrderTarget::cleanable>();
    table.Field<&OrderTarget::dirtyOnInit>();
    table.Field<&OrderTarget::cleaningItems>();
    table.Field<&OrderTarget::dirtySpriteRenderer>();
    table.Field<&OrderTarget::spriteSwapForDirty>();
    table.Field<&OrderTarget::dirtySprite>();
    table.Field<&OrderTarget::cleanSprite>();
    table.Field<&OrderTarget::useBubblePoint>();
    table.Field<&OrderTarget::useDirtyBubblePoint>();
    table.Field<&OrderTarget::dirtyBubblePoint>();
    table.Field<&OrderTarget::thinkDelay>();
    table.Field<&OrderTarget::beforeThinkAnimation>();
    table.Field<&OrderTarget::thinkAnimation>();
    table.Field<&OrderTarget::orderAnimation>();
    table.Field<&OrderTarget::consumeAnimation>();
    table.Field<&OrderTarget::afterConsumeAnimation>();
    table.Field<&OrderTarget::afterConsumeWalkAnimation>();
    table.Field<&OrderTarget::storyCustomerNotServedAnimation>();
    table.Field<&OrderTarget::useAfterConsumeAnimation>();
    table.Field<&OrderTarget::useCustomerMoodForAnimations>();
    table.Field<&OrderTarget::consumeEvenIfNotOccupiable>();
    table.Field<&OrderTarget::stayConsumingOnFinish>();
    table.Field<&OrderTarget::renewableThinking>();
    table.Field<&OrderTarget::customConsumeTimePairs>();
    table.Field<&OrderTarget::giveInARowBonus>();
    table.Field<&OrderTarget::giveQuickServiceBonus>();
    table.Field<&OrderTarget::ignoreByAllCleanBonus>();
    table.Field<&OrderTarget::addScoreForCleaning>();
    table.Field<&OrderTarget::dontPlayCashMachineSound>();
    table.Field<&OrderTarget::actionObjects>();
    table.Field<&OrderTarget::onWalkInActions>();
    table.Field<&OrderTarget::objectsActivatedOnServe>();
}

void OrderTarget::OnCreated() {
    QueueTarget::OnCreated();
    FindNeighbours();
}

void OrderTarget::FindNeighbours() {
    servicePoint = object->Get<ServicePoint>();
    bubbleSpeaker = object->Get<BubbleSpeaker>();
}

void OrderTarget::Init() {
    FindNeighbours();  // a variant is set up while it is still inactive
    if (queueDestination) IncrementQueueDepth();
    // Only the call with false resets the objects set by items, so a place that starts dirty
    // passes through clean first. No score is given for this unless it was dirty before and
    // gameplay has started.
    SetDirty(false);
    SetDirty(dirtyOnInit);
    // Comes last, so `activeOnInit` wins for an object that is also in `objectsActivatedOnServe`.
    InitActionObjects();
}

// A place that starts dirty draws its cleaning item anew here and asks for cleaning again.
void OrderTarget::InitOnGameplay() { SetDirty(dirtyOnInit); }

void OrderTarget::Reserve(Customer& guest) {
    // The base goes first: `HandleOnWalkInObjects` gives up at once unless `customer` is already
    // this guest.
    QueueTarget::Reserve(guest);
    if (servicePoint) servicePoint->SetCustomer(&guest);
    if (!onWalkInActions.empty()) StartRoutine(HandleOnWalkInObjects(&guest));
}

void OrderTarget::Interact(PathWalker& walker, Callback) {
    auto* const guest = dynamic_cast<Customer*>(&walker);
    // A walker who is no guest merely stands here, and the callback is not called.
    if (!guest) return walker.Idle();
    // Makes sure that `Occupy` runs next, which then lets the guest rest here.
    if (guest->isWaitingForQueuedOrder) guest->nextAction = CustomerAction::Occupy;
    guest->PerformNextAction();
}

std::vector<Ref<Item>> OrderTarget::GetOrderItems() const {
    // A copy, and empty when there is no guest or no order.
    return customer && customer->order ? customer->order->itemsLeft : Items{};
}

void OrderTarget::CallCustomerFromQueue() {
    // A locked place still releases its guest, but calls nobody.
    if (!locked) CallNext();
}

// A group that has yet to sit down needs a seat for everybody. Who comes to pay comes alone.
bool OrderTarget::CanTake(const Customer& waiting) const {
    // A group of three is refused at a capacity of two, while a guest who comes to pay is not
    // measured at all.
    const bool fits = !waiting.NeedsSeats() || (Capacity() >= waiting.GroupSize() && waiting.WouldOrderAt(*this));
    // The key is asked of everybody, also of those who come to pay.
    return fits && (!key || key == waiting.key);
}

void OrderTarget::Admit(Customer& waiting) { waiting.GoToOrderPoint(this, waiting.NeedsSeats()); }

void OrderTarget::TryRelease() { Release(stayOccupied ? customer.Get() : nullptr); }
void OrderTarget::ForceRelease() { Release(nullptr); }

void OrderTarget::Release(Customer* keeper) {
    // Switched while `customer` is still set, because `MaySwitch` looks at that guest's orders and
    // current action.
    HandleActionObjects(PlaceAction::Release);
    // After the release, so that for an object in both steps the kept state wins, as long as
    // neither is delayed.
    if (keeper) HandleActionObjects(PlaceAction::Keep);
    // Both holders are settled before the queue is called, since the place counts as reserved
    // while either is set.
    virtualCustomer = keeper;
    customer = nullptr;
    CallCustomerFromQueue();
    // A cleanable place keeps showing these objects until it is cleaned, when `SetDirty` resets
    // them.
    if (!cleanable) ResetObjectsSetByItems();
}

void OrderTarget::SetDirty(bool dirty) {
    // Drawn before the bubble is shown, which pictures this item. With nothing to draw from, the
    // bubble shows an exclamation mark.
    if (dirty && !cleaningItems.empty()) cleaningItem = Random::Pick(cleaningItems);
    if (!dirty) {
        ResetObjectsSetByItems();
        cleaningItem = nullptr;
        // Reads `isDirty` before it is overwritten below, so cleaning a place that is already
        // clean scores nothing. A fraction is cut off: 7.5 would give 7 points.
        if (isDirty && addScoreForCleaning && M::LM()->gameplayStarted)
            M::LM()->MainGameplay()->AddScore(static_cast<int>(M::BM()->scorePerClean), object, true);
    }
    isDirty = dirty;
    if (dirty) M::EM()->OnCleanEvent(bubbleSpeaker.Get());
    if (bubbleSpeaker) AskForCleaning();
    ShowDirt();
    M::EM()->OnOrderTargetSetDirty(this, dirty);
}

void OrderTarget::AskForCleaning() {
    // The point is moved before the bubble is shown, and goes back to the default once the place
    // is clean. The caller has made sure that there is a speaker.
    if (useDirtyBubblePoint)
        bubbleSpeaker->bubblePointTransform = isDirty ? dirtyBubblePoint : bubbleSpeaker->defaultBubblePointTransform;
    if (!isDirty || !useBubblePoint) return bubbleSpeaker->HideCurrentBubble();
    bubbleSpeaker->ShowBubble(cleaningItem ? cleaningItem->GetSceneSprite() : M::UI()->ExclamationMark(),
                              BubbleType::Simple);
}

void OrderTarget::ShowDirt() {
    // Swapping the picture takes precedence, and `dirtySpriteRenderer` is then left alone.
    if (spriteSwapForDirty) {
        if (SpriteRenderer* own = object->Get<SpriteRenderer>()) own->sprite = isDirty ? dirtySprite : cleanSprite;
    } else if (dirtySpriteRenderer) {
        dirtySpriteRenderer->SetEnabled(isDirty);
    }
}

Object& OrderTarget::Whole() const {
    Object* const parent = object->Parent();
    // The parent counts only if it has a parent itself and no other order target below it. Two
    // tables under one group make the count 2, so each of them stands for itself.
    const bool isOwn = parent && parent->Parent() && parent->FindAllBelow<OrderTarget>(Reach::Everything).size() == 1;
    return isOwn ? *parent : *object;
}

void OrderTarget::Translate(Vec3 offset) {
    const auto shift = [&](Object& moved) { moved.SetPosition(moved.Position() + offset); };
    shift(Whole());
    // A virtual customer is elsewhere and is not moved.
    if (!customer) return;
    // The guest and each follower are shifted by the same offset as the place, so they keep their
    // positions relative to it.
    shift(*customer->object);
    for (Follower* follower : customer->followers)
        if (follower) shift(*follower->object);
}
