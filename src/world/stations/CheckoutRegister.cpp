/*
 * Takes the money of guests who stand in the lines and have nothing left to do but leave. The
 * lines are gathered once at creation from the queue of the order target on the same object. A
 * visit starts the Checkout routine, which takes one payment, waits, and looks again who is due
 * until nobody is; meanwhile _working turns further visits away. Apart from that,
 * CheckForDespawnStateChange switches objects on and off as guests begin or cease to leave.
 */
#include "world/stations/CheckoutRegister.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/MainConfig.h"
#include "data/balance/BalanceManager.h"
#include "engine/data/Class.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "world/actors/Actor.h"
#include "world/customers/Customer.h"
#include "world/operatives/Operative.h"
#include "world/places/OrderTarget.h"

template class Registered<CheckoutRegister>;

namespace {

// A guest who has paid no longer counts, even while still standing in the line; this is what
// shortens the list in Checkout. Null counts as nobody.
bool IsWaitingToPay(const Customer* guest) {
    return guest && !guest->paid && guest->nextAction == CustomerAction::Leave;
}

bool ServesOneAtATime() { return MainManager::Config && MainManager::Config->disallowCombo; }

}  // namespace

void DespawnObjectState::Describe(Class<DespawnObjectState>& table) {
    table.Field<&DespawnObjectState::sceneObject>();
    table.Field<&DespawnObjectState::state>();
}

void CheckoutRegister::Describe(Class<CheckoutRegister>& table) {
    table.Base<OperativeTarget>();
    table.Field<&CheckoutRegister::animate>();
    table.Field<&CheckoutRegister::workAnimation>();
    table.Field<&CheckoutRegister::sleepAnimation>();
    table.Field<&CheckoutRegister::sleepDelay>();
    table.Field<&CheckoutRegister::statesWhenGoingToDespawn>();
    table.Field<&CheckoutRegister::changeStatesOnlyForGlobalDespawn>();
}

Roster<CheckoutRegister>& CheckoutRegister::All() {
    static Roster<CheckoutRegister> roster;
    return roster;
}

void CheckoutRegister::OnCreated() {
    OperativeTarget::OnCreated();
    All().Join(this);
    if (auto* const clerk = object->Get<Actor>()) clerk->Init("", "");
    // Without an order target here there are no lines, and a visit finds nobody to serve. Places
    // behind it that are not order targets are left out.
    const auto* const head = object->Get<OrderTarget>();
    if (!head) return;
    for (const auto& spot : head->queueTargets)
        if (auto* const line = spot.As<OrderTarget>()) checkoutLines.emplace_back(line);
}

void CheckoutRegister::OnEnabled() {
    OperativeTarget::OnEnabled();
    if (Clerk() && M::LM()->gameplayStarted) StartRoutine(DozeOff());
}

void CheckoutRegister::Interact(PathWalker& walker, Callback onFinish) {
    // A visit during a running checkout ends at once and leaves the counter alone, so the bonus of
    // the first one goes on growing.
    if (_working) return onFinish();
    RecordVisit();
    customerCounter = 0;
    operative = walker.object->Get<Operative>();

    StartRoutine(Checkout(operative, CustomersFor(walker), std::move(onFinish)));
    ReportInteraction(InteractionType::Checkout);
    operative->SetVirtualItem(nullptr);
    StopBlinkingUnlessDue(*operative);
}

std::vector<Ref<Customer>> CheckoutRegister::CustomersFor(const PathWalker& walker) const {
    const auto* const tapped = walker.initTarget ? walker.initTarget->object->Get<OrderTarget>() : nullptr;
    // When combos are disallowed, a tap on one line serves just its guest. If that guest is not
    // due, or the tap was on something else, all who wait are served.
    if (ServesOneAtATime() && tapped && IsWaitingToPay(tapped->customer)) return {tapped->customer};
    return GetCustomersToCheckout();
}

std::vector<Ref<Customer>> CheckoutRegister::GetCustomersToCheckout() const {
    std::vector<Ref<Customer>> waiting;
    // The list follows the order of the lines, and a guest held by two of them is listed once.
    for (const OrderTarget* line : checkoutLines)
        if (line && IsWaitingToPay(line->customer) && std::ranges::count(waiting, line->customer) == 0)
            waiting.push_back(line->customer);
    return waiting;
}

// The cashier and the list are taken by value, since the routine outlives the call that started
// it.
Routine CheckoutRegister::Checkout(Ref<Operative> cashier, std::vector<Ref<Customer>> waiting, Callback onFinish) {
    _working = true;
    M::EM()->OnCheckout(cashier.Get(), this);
    if (waiting.empty()) co_await cashier->NoCoroutine();

    while (!waiting.empty()) {
        for (const Customer* guest : waiting)
            if (auto* const line = guest->orderTarget ? guest->orderTarget->object->Get<OperativeTarget>() : nullptr)
                line->StopBlinking();
        TakePayment(cashier, *waiting.front());
        co_await Seconds(M::BM()->checkoutTime);

        // A guest who arrives during the wait still joins this visit: with A and B listed and C
        // coming while A pays, the next round has B and C. When combos are disallowed the list is
        // not rebuilt and can only shrink.
        if (!ServesOneAtATime()) waiting = GetCustomersToCheckout();
        std::erase_if(waiting, std::not_fn(IsWaitingToPay));
    }

    // Cleared before onFinish, so that a visit begun from the callback is not turned away.
    _working = false;
    if (Actor* clerk = Clerk()) {
        clerk->PlaySequence({"idle"}, true);
        StartRoutine(DozeOff());
    }
    onFinish();
}

void CheckoutRegister::TakePayment(Operative* cashier, Customer& customer) {
    PlayWorkAnimation(cashier, "cash");
    if (Actor* clerk = Clerk())
        clerk->PlayAnimation(Facing{}, workAnimation.empty() ? "work" : workAnimation, false, 1, true);
    customer.Pay(true);

    // The bonus grows with the payments made before this one. With a cashComboBonus of 5, the
    // first payment earns none, the second 5 and the third 10, labelled "Combo: 3". The factor is
    // cut to a whole number before it is multiplied, so 2.5 counts as 2.
    const int before = customerCounter++;
    const Ref<MinigameTimeManagement> gameplay = M::LM()->MainGameplay();
    if (before == 0 || !gameplay) return;
    gameplay->EarnBonus(BonusType::Combo, Concat("Combo: ", customerCounter),
                        before * static_cast<int>(M::BM()->cashComboBonus), before, nullptr);
}

Actor* CheckoutRegister::Clerk() const { return animate ? object->Get<Actor>() : nullptr; }

Routine CheckoutRegister::DozeOff() {
    co_await Seconds(sleepDelay);
    AnimateSleep();
}

void CheckoutRegister::AnimateSleep() {
    if (Actor* clerk = Clerk()) clerk->PlaySequence({"idle", sleepAnimation.empty() ? "sleep" : sleepAnimation}, true);
}

// Null is answered first, as an empty entry among the lines would otherwise match it.
bool CheckoutRegister::IsCheckoutLine(const OrderTarget* orderTarget) const {
    return orderTarget && std::ranges::count(checkoutLines, orderTarget, &Ref<OrderTarget>::Get) > 0;
}

void CheckoutRegister::UpdateQueue() {
    for (OrderTarget* line : checkoutLines)
        if (line) line->CallCustomerFromQueue();
}

std::vector<SkeletonRenderer*> CheckoutRegister::GetMeshRenderersToBlink() {
    std::vector<SkeletonRenderer*> figures;
    for (const Customer* guest : GetCustomersToCheckout()) AddFigure(figures, *guest->object);
    AddFigure(figures, *object);
    return figures;
}

bool CheckoutRegister::AnyCustomerGoingToDespawn() const {
    const LevelManager& level = *M::LM();
    return std::ranges::any_of(level.customersGoingToDespawn, [&](const Object* leaver) {
        // Unless the switch is limited to the global despawn, any leaver will do. Otherwise the
        // leaver's current target must sit on the same object as that despawn; objects are
        // compared, so it may be another component there.
        if (!leaver || !changeStatesOnlyForGlobalDespawn) return leaver != nullptr;
        const auto* const walker = leaver->Get<PathWalker>();
        const PathTarget* const goal = walker ? walker->GetCurrentTarget() : nullptr;
        return goal && level.globalDespawn && goal->object == level.globalDespawn->object;
    });
}

void CheckoutRegister::CheckForDespawnStateChange() {
    const bool leaving = AnyCustomerGoingToDespawn();
    // The new answer is stored and compared with the old in one step, so objects are touched only
    // when it changes. As the stored one begins as false, they keep the state they were set up
    // with until somebody first leaves.
    if (std::exchange(_previousDespawnState, leaving) == leaving) return;
    for (const auto& [sceneObject, state] : statesWhenGoingToDespawn)
        if (sceneObject) sceneObject->SetActive(leaving == state);
}
