/*
 * Decides frame by frame whether a hint is looked for, waits or shows. A search picks a target for
 * the neediest guest, which is kept as a request for the spawn delay, checked once more and handed
 * to the pointer. Hiding starts the cooldown, and a search runs only when that is over, no request
 * waits and no hint shows. Game events hide a hint whose step is done, and a check in OnFrame
 * catches what no event tells. Init has to come first, as without the pointer nothing is searched.
 */
#include "level/hints/HintManager.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/queries/Collider.h"
#include "engine/widgets/controls/Button.h"
#include "input/InputManager.h"
#include "level/LevelManager.h"
#include "level/hints/HintPoint.h"
#include "level/hints/HintPointer.h"
#include "level/hints/HintSearch.h"
#include "level/hints/RecipeTree.h"
#include "presentation/hud/ItemView.h"
#include "world/customers/Customer.h"
#include "world/operatives/Operative.h"
#include "world/orders/Order.h"
#include "world/orders/OrderManager.h"
#include "world/places/OrderTarget.h"
#include "world/stations/CheckoutRegister.h"
#include "world/stations/ItemCooker.h"

template class Registered<HintManager>;

namespace {

constexpr float SATISFACTION_THRESHOLD_IN_AUTOPLAY = 5;
constexpr float USUAL_SATISFACTION_THRESHOLD = 1;

// It can be tapped, and nobody is seeing to it yet.
bool IsWorthPointingAt(const Object& subject) {
    if (!subject.Get<Button>() && !subject.Get<Collider>()) return false;
    const auto* const station = subject.Get<OperativeTarget>();
    // What is no station, such as a button of the interface, has no operative who could be on the
    // way.
    if (!station) return true;
    const auto seesToIt = [&](const Operative* operative) {
        return operative && (operative->HasTargetInSchedule(station) || operative->currentInteractiontarget == station);
    };
    return !seesToIt(station->Worker()) && !seesToIt(M::LM()->GetMainOperative());
}

}  // namespace

void SatisfactionThreshold::Describe(Class<SatisfactionThreshold>& table) {
    table.Field<&SatisfactionThreshold::customerCount>();
    table.Field<&SatisfactionThreshold::satisfactionValue>();
}

void HintManager::Describe(Class<HintManager>& table) {
    table.Field<&HintManager::satisfactionThresholds>();
    table.Field<&HintManager::hintTimeCooldown>();
    table.Field<&HintManager::hintSpawnDelay>();
    table.Field<&HintManager::hintPointerPrefab>();
    table.Field<&HintManager::UIhintPointerPrefab>();
}

void HintManager::OnFirstFrame() {
    // Largest count first, because GetSatisfactionTreshold takes the first entry that fits.
    std::ranges::stable_sort(satisfactionThresholds, std::greater(), &SatisfactionThreshold::customerCount);
    if (!M::EM()) return;
    M::EM()->TimelineStarted.Subscribe(this, [](TimelineType type, Timeline*) {
        if (type == TimelineType::Gameplay) CreateReceiptTree();
    });
    SubscribeToHidingEvents();
    SubscribeAutoplay();
}

void HintManager::SubscribeToHidingEvents() {
    EventManager& events = *M::EM();
    events.OperativeTargetAdded.Subscribe(this, [this](OperativeTarget* station, auto) { HideHintAt(station); });
    events.Checkout.Subscribe(this, [this](auto, CheckoutRegister* till) { HideHintAt(till); });
    events.OrderComplete.Subscribe(
        this, [this](Order* order, auto) { HideHintFor(order ? order->customer.Get() : nullptr); });
    events.OrderService.Subscribe(
        this, [this](auto, Order* order, auto) { HideHintFor(order ? order->customer.Get() : nullptr); });
    events.SimpleServiceComplete.Subscribe(this, [this](Customer* guest, auto, auto) { HideHintFor(guest); });
    events.CustomerTimeout.Subscribe(this, [this](OrderTarget* place, Customer* guest) {
        HideHintFor(guest);
        const CheckoutRegister* const till = M::LM()->GetCheckoutRegister();
        // A hint at the till may serve another guest in the line, so it goes by place as well.
        if (till && till->IsCheckoutLine(place)) HideHintAt(till);
    });
    events.ItemWasted.Subscribe(this, [this] {
        if (HintedObject() && HintedObject()->Get<ItemView>()) HideHint();
    });
    events.ItemPicked.Subscribe(this, [this](Operative* operative, auto) {
        // With a full tray the next search may ask to free a slot instead of fetching more.
        if (operative->IsTrayFull()) HideHint();
    });
    events.OrderTargetSetDirty.Subscribe(this, [this](OrderTarget* place, bool dirty) {
        if (!dirty) HideHintAt(place);
    });
}

void HintManager::Init() {
    // Takes away the pointer of an earlier round, so that no second marker stays behind.
    Clear();
    Object* const marker = hintPointerPrefab ? hintPointerPrefab->CopyInactive() : Object::Create("HintPointer");
    _hintPointer = marker->GetOrAdd<HintPointer>();
    _hintPointer->Hide();
    _hintsEnabled = M::PP()->GetCurrentShowHints();
    _initialized = true;
    // Hint points compare this with the round they know and register again, as Clear has dropped
    // them.
    ++_round;
}

void HintManager::Clear() {
    if (_hintPointer) _hintPointer->object->Destroy();
    _hintPoints.clear();
    ClearTimers();
    _initialized = _compoundItemInAssembly = false;
}

void HintManager::ClearTimers() {
    SetHintCooldown(0);
    _request.reset();
}

void HintManager::OnFrame() {
    AdvanceTimers();
    // While a tutorial blocks input the timers run on, but a hint is neither hidden nor looked for
    // here.
    if (M::IN() && M::IN()->TutorialBlockActive()) {
        if (IsAutoplaying()) M::IN()->ForceTutorialClick();
        return;
    }
    if (!_hintPointer) return;
    if (!IsWanted() || IsStale()) return HideHint();
    if (HintCooldownExpired() && !_request && !IsShowing()) LookForHint();
}

void HintManager::AdvanceTimers() {
    if (!HintCooldownExpired()) _cooldownLeft -= Time::Delta();
    // Time runs only for a waiting request; with a delay of 0 it is due at the first call.
    if (!_request || (_request->secondsLeft -= Time::Delta()) > 0) return;
    // Taken out before the check, so a target that has gone or is seen to by now frees the way for
    // a new search.
    const Request due = *std::exchange(_request, {});
    if (IsWanted() && due.target && IsWorthPointingAt(*due.target->object)) ShowHint(due.target, due.customer, true);
}

// What it points at cannot be reached through the frame of a minigame.
bool HintManager::IsWanted() const { return (_hintsEnabled || IsAutoplaying()) && !M::LM()->minigameIsActive; }

// No event tells of these: what it points at has gone, or has burnt, or somebody else was given what the guest there
// wants.
bool HintManager::IsStale() const {
    if (!IsShowing()) return false;
    const Object* const subject = HintedObject();
    const auto* const cooker = subject ? subject->Get<ItemCooker>() : nullptr;
    if (!subject || (cooker && cooker->IsOccupied())) return true;
    const Customer* const guest = _hintPointer->customer;
    // Only a hint at the guest's own place asks to serve; a step at a station stays valid while
    // items are missing.
    const bool isToServe = guest && guest->CurrentAction() == CustomerAction::Order && guest->order &&
                           guest->orderTarget && guest->orderTarget->object == subject;
    return isToServe && !HintSearch::IsReadyToServe(*guest->order);
}

void HintManager::LookForHint() {
    std::vector<Customer*> guests = M::OM()->GetHintableCustomers();
    Customer* const neediest = HintSearch::GetLowestSatisfactionCustomer(guests);
    // The neediest guest decides for all: if even that one is above the threshold, nobody gets a
    // hint.
    if (!neediest || neediest->satisfaction > GetSatisfactionTreshold()) return;

    HintSearch search(std::move(guests));
    const Hint hint = search.GetObjectToHint(neediest);
    // A search that says nothing about it keeps the former value.
    _compoundItemInAssembly = search.compoundItemInAssembly.value_or(_compoundItemInAssembly);
    if (hint.target && IsWorthPointingAt(*hint.target->object))
        _request = {hint.target, hint.customer, _compoundItemInAssembly ? 0 : hintSpawnDelay};
}

float HintManager::GetSatisfactionTreshold() const {
    if (IsAutoplaying()) return SATISFACTION_THRESHOLD_IN_AUTOPLAY;
    // With entries for 4 and 2 guests, 5 customers take the entry for 4, 3 take that for 2, and 2
    // take the usual value, as the count has to be exceeded.
    for (const auto& [customerCount, satisfactionValue] : satisfactionThresholds)
        if (customerCount < std::ssize(M::OM()->customers)) return satisfactionValue;
    return USUAL_SATISFACTION_THRESHOLD;
}

OperativeTarget* HintManager::GetOperativeTarget(const Order& order, Item* item, HintScore& score) {
    return HintSearch().GetOperativeTarget(order, item, score);
}

void HintManager::ShowHint(Component* target, Customer* customer, bool show) {
    if (_hintPointer) _hintPointer->DisplayHint(target, customer, show);
}

void HintManager::HideHint() {
    // Events come without a hint too, and must not start the cooldown anew.
    if (!IsShowing()) return;
    _hintPointer->Hide();
    // The flag is used up here: the next step of a compound item is looked for at once, and unless
    // that search sets it again, the normal cooldown returns.
    SetHintCooldown(std::exchange(_compoundItemInAssembly, false) ? 0 : hintTimeCooldown);
}

void HintManager::HideHintAt(const Component* subject) {
    if (subject && subject->object == HintedObject()) HideHint();
}

void HintManager::HideHintFor(const Customer* customer) {
    if (IsShowing() && _hintPointer->customer == customer) HideHint();
}

void HintManager::ToggleHints(bool enabled) {
    // Takes effect in OnFrame, where IsWanted lets a showing hint be hidden unless autoplay still
    // wants it.
    _hintsEnabled = enabled;
    M::PP()->SetCurrentShowHints(enabled);
}

bool HintManager::IsShowing() const { return _hintPointer && _hintPointer->IsActive(); }

Object* HintManager::HintedObject() const {
    return IsShowing() && _hintPointer->currentHintTarget ? _hintPointer->currentHintTarget->object : nullptr;
}

void HintManager::RegisterHintPoint(Object* target, HintPoint* point) { _hintPoints.emplace(target, point); }

HintPoint* HintManager::GetHintPoint(const Component* target) const {
    // Keyed by object, so each component on it leads to the same point.
    const auto found = _hintPoints.find(target->object);
    return found == _hintPoints.end() ? nullptr : found->second.Get();
}
