/*
 * Runs a visit to a station, from being lined up to the job's end. Interact starts a routine that
 * begins the mechanics, plays the animation for the predicted result, waits out the work time,
 * ends the mechanics and queues a follow-up target before reporting back through `onFinish`.
 * `_working` keeps a second visitor out meanwhile, and Abandon undoes what a stopped routine
 * leaves behind. Around the visit, the station blinks and the guest's patience is held, from
 * OnTargetAdded until OnJobEnded.
 */
#include "world/stations/OperativeTarget.h"

#include "core/C.Lists.h"
#include "core/M.h"
#include "data/balance/BalanceManager.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/queries/Collider.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/props/Stageable.h"
#include "world/actors/Actor.h"
#include "world/customers/Customer.h"
#include "world/operatives/Operative.h"
#include "world/orders/Order.h"
#include "world/places/OrderTarget.h"
#include "world/stations/ItemMaker.h"
#include "world/stations/ServicePoint.h"

template class Registered<OperativeTarget>;

void OperativeHelper::Describe(Class<OperativeHelper>& table) {
    table.Field<&OperativeHelper::actorName>();
    table.Field<&OperativeHelper::interactionAnimation>();
    table.Field<&OperativeHelper::postInteractionAnimation>();
}

void OperativeTarget::Describe(Class<OperativeTarget>& table) {
    table.Base<PathTarget>();
    table.Field<&OperativeTarget::operativeRole>();
    table.Field<&OperativeTarget::interactionAnimation>();
    table.Field<&OperativeTarget::customWorkTime>();
    table.Field<&OperativeTarget::useStorySpeed>();
    table.Field<&OperativeTarget::ignoreAmbientAfterInteraction>();
    table.Field<&OperativeTarget::mainOperativeHelpers>();
    table.Field<&OperativeTarget::forcePulseOnClick>();
    table.Field<&OperativeTarget::blinkSpeed>();
    table.Field<&OperativeTarget::blinkStrength>();
    table.Field<&OperativeTarget::forceBlinking>();
    table.Field<&OperativeTarget::hideWhileWorking>();
    table.Field<&OperativeTarget::otherObjectsToHideWhileWorking>();
    table.Field<&OperativeTarget::disappearAfterInteraction>();
    table.Field<&OperativeTarget::targetToUnlock>();
    table.Field<&OperativeTarget::unlockDelay>();
    table.Field<&OperativeTarget::postInteractionTarget>();
    table.Field<&OperativeTarget::postInteractionTargetBehaviour>();
    table.Field<&OperativeTarget::ignoreLockForPostInteractionTaret>();
}

void OperativeTarget::OnBubbleCicked(int playerIndex) {
    if (Operative* worker = Worker(playerIndex)) worker->AddTarget(this);
}

// Player 0 gets the operative of the station's role and any other player gets Helper1, unless a
// service point calls for a certain role for its order. If nobody in the level fills that role,
// the player's own operative comes.
Operative* OperativeTarget::Worker(int playerIndex) const {
    const OperativeRole own = playerIndex == 0 ? OperativeRole::Main : OperativeRole::Helper1;
    const auto* const service = dynamic_cast<const ServicePoint*>(this);
    const auto calledFor = service ? service->RoleForOrder() : std::nullopt;
    Operative* const worker = M::LM()->GetOperativeByRole(calledFor.value_or(playerIndex == 0 ? Role() : own));
    return worker ? worker : M::LM()->GetOperativeByRole(own);
}

void OperativeTarget::OnTargetAdded() {
    StartBlinking();
    Customer* const guest = Guest();
    // A guest whose patience is already held is not noted, so OnJobEnded lifts only a hold that
    // was placed here.
    if (!guest || !guest->IsSatisfactionDropAllowed()) return;
    guest->AllowSatisfactionDrop(false);
    _patientGuest = guest;
}

void OperativeTarget::OnJobEnded(const Operative& worker) {
    StopBlinkingUnlessDue(worker);
    Customer* const guest = std::exchange(_patientGuest, nullptr);
    if (!guest) return;
    // Patience runs again only if the guest still waits for something. One who was served or has
    // paid in the meantime keeps the hold.
    const bool waitsForOrder = guest->CurrentAction() == CustomerAction::Order && guest->order && guest->order->active;
    const bool waitsToPay = guest->CurrentAction() == CustomerAction::Checkout && !guest->paid;
    if (waitsForOrder || waitsToPay) guest->AllowSatisfactionDrop(true);
}

void OperativeTarget::Interact(PathWalker& walker, Callback onFinish) {
    // Recorded before the check for work in progress, so a visit to a busy station counts as well.
    RecordVisit();
    // The second visitor is released at once, since the running routine reports only to the one
    // who started it.
    if (_working) return onFinish();

    operative = walker.object->Get<Operative>();
    StopBlinkingUnlessDue(*operative);
    operative->ignoreNextAmbient = ignoreAmbientAfterInteraction;

    if (auto* const mechanics = FindMechanics()) {
        _interaction = StartRoutine(Interaction(operative, std::move(onFinish), mechanics));
        // The type follows from PredictSuccess, which for a maker reads the plan made in
        // OnActionStart, so it is asked for only after the routine has been started.
        return ReportInteraction(mechanics->GetInteractionType());
    }
    // Without mechanics there is no work time. A follow-up target leaves the dish in the making
    // alone, while a plain visit drops it.
    if (postInteractionTarget) {
        HandlePostInteractionTarget(InteractionType::Default);
    } else {
        if (!interactionAnimation.empty()) PlayInteractionAnimation(&walker, interactionAnimation);
        operative->SetVirtualItem(nullptr);
    }
    onFinish();
}

// A maker may have a minigame's launcher beside it, which it starts itself.
Mechanics* OperativeTarget::FindMechanics() const {
    auto* const maker = object->Get<ItemMaker>();
    return maker ? maker : object->Get<Mechanics>();
}

// Worker and mechanics are Refs because either may be gone after the wait.
Routine OperativeTarget::Interaction(Ref<Operative> worker, Callback onFinish, Ref<Mechanics> mechanics) {
    _working = true;
    const bool started = mechanics->TryActionStart(worker, {}, {});
    if (mechanics->PredictSuccess()) {
        PlayWorkAnimation(worker);
    } else {
        // A refusal takes the same work time as a success; only the animation differs.
        worker->StartRoutine(worker->NoCoroutine());
    }
    const auto* const prop = object->Get<Stageable>();
    const bool propMovesFirst = prop && prop->interactBeforeWorkAnim;
    if (propMovesFirst) AdvanceStage();
    HideForWork();

    co_await Seconds(WorkTime("workTime"));

    if (!propMovesFirst) AdvanceStage();
    // The station is freed before the worker is checked, so it does not stay busy when the worker
    // is gone. In that case `onFinish` is not called.
    _working = false;
    // This has to come before Disappear, or the sprites would be switched on again.
    ShowAfterWork();
    if (!worker) co_return;
    if (started && mechanics) mechanics->OnActionEnd(worker);
    // Runs on its own, so that the unlock delay does not hold up the worker.
    StartRoutine(UnlockNextTarget());
    if (disappearAfterInteraction) Disappear();
    HandlePostInteractionTarget(InteractionType::Default, worker->targetLock);
    onFinish();
}

Routine OperativeTarget::UnlockNextTarget() {
    if (!targetToUnlock) co_return;
    co_await Seconds(unlockDelay);
    // Checked again, as the target may have gone during the delay.
    if (targetToUnlock) targetToUnlock->object->SetActive(true);
}

void OperativeTarget::HandlePostInteractionTarget(InteractionType type, bool breakLock) {
    if (!operative || !postInteractionTarget) return;
    using enum PostInteractionTargetBehaviour;
    if (postInteractionTargetBehaviour == OnSuccess && type == InteractionType::NoNo) return;
    // With WhenIdle, the follow-up gives way to whatever the player has lined up.
    if (postInteractionTargetBehaviour == WhenIdle && operative->HasyAnyTargetInSchedule()) return;
    operative->AddTarget(postInteractionTarget, true, breakLock, ignoreLockForPostInteractionTaret);
}

void OperativeTarget::Abandon() {
    // Stopping the routine skips everything after its wait, including OnActionEnd and `onFinish`.
    // The busy flag and the hidden sprites therefore have to be reset by hand.
    _interaction.Stop();
    _working = false;
    ShowAfterWork();
}

// Nobody tells the operative who works here: that one looks every frame whether the station is still there.
void OperativeTarget::OnDeactivated() {
    Abandon();
    StopBlinking();
    // Blink restores the colours only when it is resumed after its loop condition fails, so they
    // are put back here without waiting for that.
    RestoreColors();
}

Customer* OperativeTarget::Guest() const {
    // Only a station that is also an order's place has a guest; elsewhere the patience code does
    // nothing.
    const auto* const place = object->Get<OrderTarget>();
    return place ? place->customer.Get() : nullptr;
}

Actor* OperativeTarget::GetHelpingActor(std::string_view actorName) {
    return actorName.empty() ? nullptr : C::FindListElementByName(M::LM()->GetActors(), actorName);
}

void OperativeTarget::RecordVisit() const { M::PP()->VisitOperativeTarget(object->name); }

void OperativeTarget::ReportInteraction(InteractionType type) {
    interactionType = type;
    if (const auto gameplay = M::LM()->MainGameplay()) gameplay->CheckInteractionSeries(type);
}

void OperativeTarget::PlayInteractionAnimation(PathWalker* walker, std::string_view animationName) const {
    if (walker && walker->actor)
        walker->actor->PlayAnimation(Actor::DirectionToSkeletonType(workDirection), animationName);
}

void OperativeTarget::PlayWorkAnimation(PathWalker* walker, std::string_view usual) const {
    // The station's own animation, when one is set, wins over the usual one.
    PlayInteractionAnimation(walker, interactionAnimation.empty() ? usual : interactionAnimation);
}

float OperativeTarget::WorkTime(std::string_view parameter) const {
    // Zero or less means no custom time, and the balance data for this object decides.
    return customWorkTime > 0 ? customWorkTime : M::BM()->GetValue(parameter, *object);
}

void OperativeTarget::HideForWork() {
    if (!hideWhileWorking) return;
    _hiddenForWork = otherObjectsToHideWhileWorking;
    _hiddenForWork.emplace_back(object->Get<SpriteRenderer>());
    // Only sprites that are visible now are kept, so one that was hidden before the work is not
    // switched on after it.
    std::erase_if(_hiddenForWork, [](const SpriteRenderer* sprite) { return !sprite || !sprite->IsEnabled(); });
    for (SpriteRenderer* sprite : _hiddenForWork) sprite->SetEnabled(false);
}

void OperativeTarget::ShowAfterWork() {
    // Emptying the list lets Abandon call this again without effect after the work has ended.
    for (SpriteRenderer* sprite : std::exchange(_hiddenForWork, {}))
        if (sprite) sprite->SetEnabled(true);
}

void OperativeTarget::AdvanceStage() const {
    if (auto* const prop = object->Get<Stageable>()) prop->Interact();
}

void OperativeTarget::Disappear() const {
    // Sprites and colliders are switched off, but the object stays active, so OnDeactivated is not
    // set off and the routine in Interaction can still queue the follow-up and report back.
    for (SpriteRenderer* sprite : object->FindAllBelow<SpriteRenderer>()) sprite->SetEnabled(false);
    for (Collider* collider : object->FindAllBelow<Collider>()) collider->SetEnabled(false);
}
