/*
 * Keeps what a guest still wants and settles what is brought. Populate fills the list of items;
 * Serve picks those that the operative can hand over, takes them off the tray and strikes them
 * from the list; HandleServiceResult then completes the order or shows the guest what is left. A
 * minigame item breaks this path: its game is launched, and the launcher's callback settles the
 * result later. The register lists the order from Create until CompleteOrder, and Renew enters it
 * there afresh.
 */
#include "world/orders/Order.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/balance/BalanceManager.h"
#include "data/profile/PlayerProfile.h"
#include "level/BoosterManager.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/timeline/rows/TimelineEventORDER.h"
#include "minigames/MinigameLauncher.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "world/customers/Customer.h"
#include "world/customers/StoryCustomer.h"
#include "world/operatives/Operative.h"
#include "world/orders/OrderManager.h"
#include "world/places/OrderTarget.h"

std::shared_ptr<Order> Order::Create() {
    auto order = std::make_shared<Order>();
    M::OM()->AddOrder(order.get());
    ++M::OM()->orderCount;
    return order;
}

// A group without an available item is logged and left out, so orderSize can be smaller than the
// number of groups: three groups with one unavailable give 2.
void Order::Populate(const std::vector<std::string>& itemGroupNames) {
    itemsLeft.clear();
    for (const std::string& group : itemGroupNames) {
        if (Item* item = M::LM()->GetOrderItem(group)) {
            AddItem(item);
        } else {
            DebugManager::LogTimelineError("Item not available", group);
        }
    }
    orderSize = static_cast<int>(itemsLeft.size());
}

void Order::AddItem(Item* item) {
    itemsLeft.emplace_back(item);
    allItems.emplace_back(item);
}

void Order::Renew() {
    if (customer->orderEvent) Populate(customer->orderEvent->GetOrderFromSequence());
    customer->SetSatisfaction(Customer::MAX_SATISFACTION);
    complete = false;
    _firstService = true;
    isFullOrder = _giveFullOrderBonus = false;
    orderHasMinigame = orderMinigameComplete = _minigameWon = false;
    // Removing comes first, because an order that was never completed is still listed and would
    // stand there twice. It ends up behind the older ones.
    M::OM()->RemoveOrder(this);
    M::OM()->AddOrder(this);
}

void Order::Activate() {
    if (bubbleType == BubbleType::Fill) {
        const OrderTarget* const place = customer->orderTarget;
        // A fill order wears down satisfaction at the rate of its place; CompleteOrder puts the
        // guest's own rate back.
        customer->satisfactionDropSpeed = M::BM()->GetValue("simpleServiceDropSpeed", place ? place->object->name : "");
        customer->onSimpleServiceSatisfaction = Customer::MAX_SATISFACTION;
    }
    active = true;
}

void Order::Deactivate() {
    active = timeTresholdReached = false;
    timer = 0;
    M::OM()->RemoveLongAwaitingOrder(this);
}

void Order::DisplayOrderBubble(std::optional<BubbleType> type) {
    BubbleSpeaker* const speaker = customer->GetBubbleSpeaker();
    if (!speaker) return;
    BubbleSprites pictures;
    for (const Item* item : itemsLeft)
        if (item) pictures.push_back(item->GetInventorySprite());
    speaker->ShowBubble(std::move(pictures), type.value_or(bubbleType), TipType::Simple,
                        {.takeFromPool = !M::BoosterManager()->IsActive(Parameter::freeze)});
}

bool Order::CanBeServed(const Operative& operative) const {
    // With nothing left, Serve still has work to do: its empty delivery completes the order,
    // unless a minigame is open.
    return itemsLeft.empty() || !GetItemsToServe(operative).empty();
}

Items Order::GetItemsToServe(const Operative& operative) const {
    Items items;
    // Compares how many of a kind are already picked with how many the tray has. If Tea, Tea and
    // Bun are wanted and one Tea is carried, the first Tea passes (0 < 1), the second does not (1
    // < 1), nor does Bun (0 < 0). Items that need no carrying skip the count.
    for (Item* item : itemsLeft)
        if (item && (item->NeedsNoCarrying() || CountOf(items, item) < operative.GetItemCount(item)))
            items.emplace_back(item);
    return items;
}

void Order::Serve(Operative* operative) {
    const Items items = GetItemsToServe(*operative);
    // An empty delivery does not use up the first service. The sizes are compared while itemsLeft
    // is still whole. A single item can make a full order, which matters for the heart, but it
    // gets no bonus.
    if (!items.empty() && std::exchange(_firstService, false)) {
        isFullOrder = items.size() == itemsLeft.size();
        _giveFullOrderBonus = isFullOrder && items.size() > 1;
    }
    for (Item* item : items) {
        operative->RemoveInventoryItem(item);
        ServeItem(operative, item);
        SetCustomConsumeTime(*item);
    }
    // While a minigame is open, the report is left to its callback.
    if (!IsAwaitingMinigame()) ReportService(operative, items);
}

void Order::ServeSingleItem(Operative* operative, Item* item) {
    ServeItem(operative, item);
    if (!IsAwaitingMinigame()) ReportService(operative, {item});
}

void Order::ServeItem(Operative* operative, Item* item) {
    if (Items& delivered = M::OM()->deliveredItems; !Holds(delivered, item)) delivered.emplace_back(item);
    // Strikes a single match, so two of a kind take two calls. It happens before the game starts,
    // so the list may be empty when the result arrives, and even a lost game then ends the order.
    if (const auto wanted = std::ranges::find(itemsLeft, item, &Ref<Item>::Get); wanted != itemsLeft.end())
        itemsLeft.erase(wanted);

    MinigameLauncher* const launcher = MinigameLauncher::On(*item->object);
    if (item->type == ItemType::Minigame && launcher) PlayMinigame(*launcher, operative, {item});
}

void Order::ReportService(Operative* operative, const Items& items) {
    // A game won earlier still counts when the remaining items arrive, hence the remembered
    // _minigameWon. Listeners are told afterwards and find the result already settled.
    HandleServiceResult(static_cast<int>(items.size()), _minigameWon);
    M::EM()->OnOrderService(operative, this, items);
}

void Order::SetCustomConsumeTime(const Item& item) {
    if (!customer->orderTarget) return;
    const auto& times = customer->orderTarget->customConsumeTimePairs;
    if (const auto found = times.find(item.object->name); found != times.end())
        customer->nextCustomConsumeTime = found->second;
}

void Order::HandleServiceResult(int servedItems, bool minigameServed) {
    if (itemsLeft.empty()) {
        if (isFullOrder && customer->CurrentHeartIsFull()) {
            customer->AddHeart();
        } else {
            customer->RefillCurrentHeart();
        }
        CompleteOrder(!orderHasMinigame || minigameServed, minigameServed);
    } else {
        DisplayOrderBubble();
        if (servedItems > 0) customer->RefillCurrentHeart();
    }
    const OrderTarget* const place = customer->orderTarget;
    const bool heartsRest = place && place->satisfactionMode == SatisfactionMode::Freeze;
    // CompleteOrder may have run above, so the drop resumes just for a guest who still waits, at a
    // place that does not freeze it.
    if (!complete && !heartsRest) customer->AllowSatisfactionDrop(true);
}

void Order::CompleteOrder(bool served, bool minigameServed) {
    if (std::exchange(complete, true)) return;
    active = false;
    success = served;
    M::OM()->RemoveOrder(this);

    // Read before the events, so that the bonuses stay with this place even if a listener moves
    // the guest on.
    const Ref<OrderTarget> place = customer->orderTarget;
    M::EM()->OnOrderComplete(this, served);
    M::EM()->OnOrderCompleteOnLocation(this, served, place.Get(),
                                       PlayerProfile::GetLocationNameFromLevelName(M::LM()->levelId));

    if (served && customer->orderEvent) customer->orderEvent->Success();
    if (served && !minigameServed && place) EarnBonuses(*place);
    if (bubbleType == BubbleType::Fill)
        customer->satisfactionDropSpeed = M::BM()->GetSatisfactionDropSpeed(customer->genericName);
}

void Order::EarnBonuses(const OrderTarget& place) const {
    const Ref<MinigameTimeManagement> gameplay = M::LM()->MainGameplay();
    if (!gameplay) return;
    if (place.giveInARowBonus) gameplay->CheckSeriesBonus(InteractionType::Service);

    const BalanceManager& balance = *M::BM();
    const float tip = C::IF_ENABLE_FREE_TO_PLAY ? balance.GetValue("tipForOrder", *place.object) : 0;
    const struct {
        BonusType type;
        const char* message;
        bool earned;
        float score;
    } bonuses[] = {
        {BonusType::FullOrder, "Full order", _giveFullOrderBonus, balance.fullOrderBonus},
        {BonusType::QuickService, "Quick Service", IsQuick(), balance.quickServiceBonus},
        {BonusType::TipForOrder, "Tip", tip > 0, tip},
    };
    // The bonuses are independent, and one order can earn all three. The score loses its fraction:
    // a tip of 2.7 is paid as 2.
    for (const auto& [type, message, earned, score] : bonuses)
        if (earned) gameplay->EarnBonus(type, message, static_cast<int>(score), 1, place.object);
}

bool Order::IsQuick() const {
    const OrderTarget* const place = customer->orderTarget;
    return place && place->giveQuickServiceBonus && timer <= M::BM()->quickServiceTime;
}

bool Order::OrderHasMinigame(const Operative& operative) const {
    const auto isPlayed = [](const Item* item) { return item->type == ItemType::Minigame; };
    return std::ranges::any_of(GetItemsToServe(operative), isPlayed);
}

void Order::PlayMinigame(Mechanics& launcher, Operative* operative, Items items) {
    // Set before the launch, so that IsAwaitingMinigame holds until a callback runs. The callbacks
    // keep a Ref, as the order may be gone before the game ends; its result is then ignored.
    orderHasMinigame = true;
    orderMinigameComplete = false;
    const Ref<Order> order = this;
    launcher.TryActionStart(
        operative,
        [order, player = Ref<Operative>(operative), items] {
            if (order) order->OrderMinigameIsFinishedSuccess(player, items);
        },
        [order] {
            if (order) order->OrderMinigameIsFinishedFailed();
        });
}

void Order::OrderMinigameIsFinishedSuccess(Operative* operative, const Items& items) {
    orderMinigameComplete = true;
    if (complete) return;  // the guest has left meanwhile
    success = _minigameWon = true;
    HandleServiceResult(1, true);
    M::EM()->OnOrderService(operative, this, items);
}

void Order::OrderMinigameIsFinishedFailed() {
    orderMinigameComplete = true;
    if (complete) return;
    success = _minigameWon = false;
    // With nothing left, this completes the order as not served and without bonuses; otherwise the
    // bubble shows the rest.
    HandleServiceResult(1, false);
    // Story guests and renewable ones stay after a lost game; others are made to leave, even with
    // items still open.
    if (!customer.As<StoryCustomer>() && !customer->IsRenewable()) customer->PerformAction(CustomerAction::ForcedLeave);
}

int Order::GetItemCount(const Item* item) const { return CountOf(itemsLeft, item); }

bool Order::ContainsItemName(std::string_view name) const {
    return std::ranges::any_of(allItems, [&](const Item* item) { return item && item->object->name == name; });
}

std::string Order::ToString() const {
    std::string text = "ORDER:";
    for (const Item* item : itemsLeft)
        if (item) text += " " + item->object->name;
    return text;
}
