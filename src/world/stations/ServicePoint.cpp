/*
 * Decides what an operative's visit to a guest's place amounts to, and carries it out. Interact
 * takes a snapshot of the place, the guest and the order, picks the first matching rule and hands
 * the callback to that rule's handler, which has to see that it gets called. Serving is the long
 * path: it plays a dialogue or a silent wait, hands over the items, waits for a minigame and then
 * settles the guest's animation. The remembered guest and operative are shared by the handlers, so
 * they are set before the rule is chosen.
 */
#include "world/stations/ServicePoint.h"

#include "core/M.h"
#include "data/balance/BalanceManager.h"
#include "data/language/LangManager.h"
#include "engine/base/Log.h"
#include "engine/data/Class.h"
#include "level/LevelManager.h"
#include "minigames/MinigameLauncher.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "presentation/feedback/VFXManager.h"
#include "world/customers/Customer.h"
#include "world/operatives/Operative.h"
#include "world/orders/Order.h"
#include "world/stations/CheckoutPoint.h"
#include "world/stations/CheckoutRegister.h"
#include "world/stations/ServiceCondition.h"

template class Registered<ServicePoint>;
template class Registered<CheckoutPoint>;
template class Registered<CheckoutTarget>;

namespace {

constexpr float STIR_SECONDS = .6f;
constexpr Vec2 STIR{.25f, .25f};

}  // namespace

void ServiceDialogue::Describe(Class<ServiceDialogue>& table) {
    table.Field<&ServiceDialogue::operativeFirst>();
    table.Field<&ServiceDialogue::operativeTexts>();
    table.Field<&ServiceDialogue::customerTexts>();
}

void ItemOperativePair::Describe(Class<ItemOperativePair>& table) {
    table.Field<&ItemOperativePair::item>();
    table.Field<&ItemOperativePair::operativeRole>();
}

void ServicePoint::Describe(Class<ServicePoint>& table) {
    table.Base<OperativeTarget>();
    table.Field<&ServicePoint::dialogues>();
    table.Field<&ServicePoint::customItemsForOperatives>();
    table.Field<&ServicePoint::autoBill>();
    table.Field<&ServicePoint::giveInARowBonus>();
    table.Field<&ServicePoint::destroyAfterClean>();
    table.Field<&ServicePoint::cleaner>();
    table.Field<&ServicePoint::cleaningServicePointParent>();
    table.Field<&ServicePoint::workAnimation>();
    table.Field<&ServicePoint::cleanAnimation>();
    table.Field<&ServicePoint::customerBeingServedAnimation>();
}

// What an operative finds on arrival.
struct ServicePoint::Situation {
    bool allowed;  // by the conditions
    bool served, dirty;
    bool guest, waitsToPay, waitsForOrder;
    bool autoBill, canServe;
};

// Row order carries meaning. A place that is both served and dirty is cleaned even if a guest is
// still there, but an unserved guest at a dirty place is refused, since the guest row comes before
// the plain dirty row. The last row applies to everything, so the search always finds one.
struct ServicePoint::Rule {
    bool (*applies)(Situation);
    InteractionType type;
    void (ServicePoint::*run)(Callback);
};

// The first row that applies decides.
const ServicePoint::Rule& ServicePoint::RuleFor(const Situation& situation) {
    using enum InteractionType;
    using S = Situation;
    // clang-format off
    static constexpr Rule RULES[] = {
        {[](S s) { return !s.allowed; },                    NoNo,     &ServicePoint::Refuse},
        {[](S s) { return s.served && s.dirty; },           Cleaning, &ServicePoint::StartCleaning},
        {[](S s) { return s.served; },                      NoNo,     &ServicePoint::Refuse},
        {[](S s) { return s.waitsToPay && s.autoBill; },    NoNo,     &ServicePoint::SendToTill},
        {[](S s) { return s.waitsToPay; },                  Checkout, &ServicePoint::Bill},
        {[](S s) { return s.waitsForOrder && s.canServe; }, Service,  &ServicePoint::StartServing},
        {[](S s) { return s.waitsForOrder; },               NoNo,     &ServicePoint::RefuseOrder},
        {[](S s) { return s.guest; },                       NoNo,     &ServicePoint::Refuse},
        {[](S s) { return s.dirty; },                       Cleaning, &ServicePoint::StartCleaning},
        {[](S)   { return true; },                          NoNo,     &ServicePoint::Refuse},
    };
    // clang-format on
    return *std::ranges::find_if(RULES, [&](const Rule& rule) { return rule.applies(situation); });
}

void ServicePoint::Interact(PathWalker& walker, Callback onFinish) {
    RecordVisit();
    // Returns before the operative and guest are overwritten, because the visit under way still
    // uses them.
    if (_working || (Place() && Place()->isBeingCleaned)) return onFinish();  // one at a time
    operative = walker.object->Get<Operative>();
    // Must come before CurrentOrder, which reads the order from the remembered guest.
    _customer = Guest();

    const auto isNext = [&](CustomerAction action) { return _customer && _customer->nextAction == action; };
    const Order* const order = CurrentOrder();
    const Rule rule = RuleFor({
        .allowed = CheckIfConditionsMet(),
        .served = Place() && Place()->served,
        .dirty = IsDirty(),
        .guest = _customer != nullptr,
        .waitsToPay = isNext(CustomerAction::Leave) && !_customer->paid,
        .waitsForOrder = isNext(CustomerAction::Consume) && order && !order->complete,
        .autoBill = autoBill,
        .canServe = order && order->CanBeServed(*operative),
    });

    // Cleaning with a supply counts as a service, so the type is settled before it is reported.
    interactionType = rule.type == InteractionType::Cleaning ? CleaningType() : rule.type;
    if (giveInARowBonus) ReportInteraction(interactionType);
    operative->SetVirtualItem(nullptr);
    StopBlinkingUnlessDue(*operative);
    (this->*rule.run)(std::move(onFinish));
}

// The role can change between visits: dirt calls for the cleaner, and once it is gone the usual
// operative is due again.
OperativeRole ServicePoint::Role() const { return IsDirty() ? cleaner : operativeRole; }

OperativeTarget* ServicePoint::GetTarget() {
    // A job leads to the till only for a guest at checkout, at a clean place with automatic
    // billing, and only if the same role works at both. Otherwise it stays here.
    if (!autoBill || IsDirty() || !_customer || _customer->CurrentAction() != CustomerAction::Checkout) return this;
    OperativeTarget* const till = M::LM()->GetCheckoutRegister();
    return till && till->operativeRole == operativeRole ? till : this;
}

void ServicePoint::SetCustomer(Customer* customer) { _customer = customer; }

// Marks the guest as paid and returns true only if that was news: a second call finds the mark set
// and returns false.
bool ServicePoint::TryAutoBill() { return autoBill && Guest() && !std::exchange(Guest()->paid, true); }

bool ServicePoint::CheckIfConditionsMet() const {
    // Without conditions this is true. The check is virtual, so each kind of condition applies its
    // own test.
    return std::ranges::all_of(object->GetAll<ServiceCondition>(), &ServiceCondition::CheckIfMet);
}

// The order's items take precedence over the order of the pairs. For items A and B with pairs for
// B and then A, the role paired with A wins.
std::optional<OperativeRole> ServicePoint::HasCustomOperativeForAnyItemInOrder(const Items& orderItems) const {
    for (const Item* item : orderItems)
        for (const ItemOperativePair& pair : customItemsForOperatives)
            if (pair.item == item) return pair.operativeRole;
    return {};
}

// Looks at the guest now at the place, not the remembered one, and only at items still left, so
// the answer can change as an order is served bit by bit. Empty means that no special role is
// asked for.
std::optional<OperativeRole> ServicePoint::RoleForOrder() const {
    const Customer* const guest = Guest();
    if (!guest || !guest->order) return {};
    return HasCustomOperativeForAnyItemInOrder(guest->order->itemsLeft);
}

OrderTarget* ServicePoint::Place() const { return object->Get<OrderTarget>(); }

Order* ServicePoint::CurrentOrder() const { return _customer ? _customer->order.get() : nullptr; }

bool ServicePoint::IsDirty() const {
    const OrderTarget* const place = Place();
    return place && place->NeedsCleaning();
}

// The worker is passed along by value, because a refusal does not mark the station as busy and
// another visit may replace the operative meanwhile.
void ServicePoint::Refuse(Callback onFinish) { StartRoutine(Refusing(operative, std::move(onFinish))); }

// The guest's bubble stirs, since it says what is the matter. Only its body does: a bubble that shows the order anew is
// still growing.
Routine ServicePoint::Refusing(Ref<Operative> worker, Callback onFinish) {
    const Bubble* const bubble = _customer ? _customer->GetBubble() : nullptr;
    if (bubble && M::VFX()) M::VFX()->DoPulse(bubble->backgroundsRT, STIR_SECONDS, STIR);
    // The operative is released only after this has run its course.
    co_await worker->NoCoroutine();
    HandlePostInteractionTarget(InteractionType::NoNo);
    onFinish();
}

void ServicePoint::RefuseOrder(Callback onFinish) {
    // There is an order here, since the rule requires one. It hears of the failure first, so its
    // bubble can react before the refusal stirs it.
    CurrentOrder()->HandleServiceResult(0, false);
    Refuse(std::move(onFinish));
}

void ServicePoint::SendToTill(Callback onFinish) {
    CheckoutRegister* const till = M::LM()->GetCheckoutRegister();
    // Without a register the guest would never get to pay, so the bill is settled on the spot.
    if (!till) {
        Log::Warning("There is no checkout register: the guest at ", object->name, " pays there");
        return Bill(std::move(onFinish));
    }
    // The till is lined up before onFinish, so the operative has that job when this visit ends.
    operative->AddTarget(till, true);
    onFinish();
}

// Relies on the rule that led here: a guest who waits to pay is present and has not paid.
void ServicePoint::Bill(Callback onFinish) {
    _customer->Pay(true);
    onFinish();
}

void ServicePoint::StartServing(Callback onFinish) {
    PlayInteractionAnimation(operative, workAnimation);
    StartRoutine(Interaction(operative, std::move(onFinish), MinigameLauncher::On(*object)));
}

// Needs an order with a guest at the start. After each wait either may be gone, so later steps ask
// again. A minigame is started before the dialogue and awaited after serving, so the two can
// overlap.
Routine ServicePoint::Interaction(Ref<Operative> worker, Callback onFinish, Ref<Mechanics> launcher) {
    const Ref<Order> order = CurrentOrder();
    if (launcher) order->PlayMinigame(*launcher, worker);
    Place()->PlayOnGroup(*order->customer, customerBeingServedAnimation);
    const auto guestWaits = [&] { return order && !order->complete && order->customer; };  // who may leave meanwhile
    co_await Attend(worker, order, WorkTime("serveTime"));

    // A guest who left during the dialogue, or an order completed meanwhile, is not served.
    if (guestWaits()) Serve(worker, *order);
    co_await Until([&] { return !order || !order->IsAwaitingMinigame(); });

    // An incomplete order puts its guest back into the ordering animation; a successful one moves
    // the stage on. If the guest left with the order incomplete, neither happens.
    if (guestWaits()) {
        Place()->PlayOnGroup(*order->customer, Place()->orderAnimation);
    } else if (order && order->success) {
        AdvanceStage();
    }
    HandlePostInteractionTarget(InteractionType::Default);
    co_await NextFrame();
    onFinish();
}

void ServicePoint::Serve(Operative* worker, Order& order) {
    // The worker may have vanished during the wait, and the main operative then stands in. With no
    // main operative either, nothing is served.
    if (!worker) worker = M::LM()->GetMainOperative();
    if (!worker) return;
    // The items are asked for before Serve, so the list describes the order as it stood.
    Place()->ActivateObjectsByItems(order.GetItemsToServe(*worker));
    order.Serve(worker);
}

// Keeps the station busy from the first line to the last, or for the silent seconds if there is no
// dialogue. A dialogue ignores that time: three lines take three times serveWithTextTime.
Routine ServicePoint::Attend(Ref<Operative> worker, Ref<Order> order, float silentSeconds) {
    const Ref<BubbleSpeaker> staff = worker->bubbleSpeaker, guest = order->customer->GetBubbleSpeaker();
    const auto hush = [&] {
        for (BubbleSpeaker* speaker : {staff, guest})
            if (speaker) speaker->HideCurrentBubble();
    };
    _working = true;
    HideForWork();
    if (guest) guest->HideCurrentBubble();

    if (ServiceDialogue* dialogue = ChooseDialogue(*order->customer)) {
        // Set before the first line, so a dialogue that breaks off halfway is not picked again
        // automatically.
        dialogue->wasUsed = true;
        for (const auto& [byOperative, text] : dialogue->Lines()) {
            if (!order || order->complete) break;
            // Clears the previous line, so the two sides do not talk over each other.
            hush();
            if (BubbleSpeaker* speaker = byOperative ? staff : guest)
                speaker->ShowBubble(Spoken(text), BubbleType::Simple);
            co_await Seconds(M::BM()->serveWithTextTime);
        }
    } else {
        co_await Seconds(silentSeconds);
    }

    ShowAfterWork();
    hush();
    _working = false;
}

// A guest's own index takes precedence, and one past the end means silence, not an automatic
// choice. With two dialogues, 1 picks the second, 2 picks none, and -1 leaves it to useAutoDialog.
ServiceDialogue* ServicePoint::ChooseDialogue(const Customer& guest) {
    const int index = guest.dialogueOptionIndex;
    if (index >= 0) return index < std::ssize(dialogues) ? &dialogues[index] : nullptr;
    return guest.useAutoDialog ? GetAutoDialog() : nullptr;
}

// Takes unused dialogues in their listed order. When all are used it returns null, and service
// goes on silently.
ServiceDialogue* ServicePoint::GetAutoDialog() {
    const auto unused = std::ranges::find(dialogues, false, &ServiceDialogue::wasUsed);
    return unused == dialogues.end() ? nullptr : &*unused;
}

std::string ServicePoint::Spoken(const std::string& line) const { return M::LANG()->Item(line); }

// Interleaves both sides round by round, and the longer list runs on alone. With the operative
// first, texts A and C against the customer's B give A, B, C.
std::vector<ServiceDialogue::Line> ServiceDialogue::Lines() const {
    std::vector<Line> lines;
    for (size_t round = 0; round < std::max(operativeTexts.size(), customerTexts.size()); ++round) {
        for (const bool byOperative : {operativeFirst, !operativeFirst}) {
            const std::vector<std::string>& texts = byOperative ? operativeTexts : customerTexts;
            if (round < texts.size()) lines.push_back({byOperative, texts[round]});
        }
    }
    return lines;
}
