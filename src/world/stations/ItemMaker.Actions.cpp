/*
 * Carries out the steps that a maker planned when the work began: handing an item to the tray,
 * building up a dish in the making, starting a cooker, changing a stock, or sending a dish to a
 * guest. A deed gets its Step and works on `_operative`, whose virtual item was cleared just
 * before, so a deed that goes on with a dish has to set it again. Tray and guest are looked at
 * once more, because both may have changed since the plan was made. Flights outlast the deed, so
 * what depends on the landing sits in their callbacks.
 */
#include "world/stations/ItemMaker.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Object.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleComponentCompound.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "presentation/feedback/ScoreLabelCanvas.h"
#include "ui/UIManager.h"
#include "world/customers/Customer.h"
#include "world/items/ItemFlights.h"
#include "world/operatives/Operative.h"
#include "world/orders/Order.h"
#include "world/places/OrderTarget.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/OperativeTarget.h"
#include "world/stations/Stocker.h"

namespace {

// While it flew, the guest may have left, or got the same from somebody else.
void ServeLandedItem(Operative* operative, Order* order, Item* item) {
    // The entry comes off the list before the other checks, whatever becomes of the item.
    // GetTargetCustomer weighs this list against what the order needs, so a leftover entry would
    // make the guest look provided for.
    if (!order) return;
    order->itemsInFlight.erase(std::ranges::find(order->itemsInFlight, item, &Ref<Item>::Get));
    if (!order->active || !Holds(order->itemsLeft, item)) return;
    if (order->IsQuick()) order->isFullOrder = true;
    order->ServeSingleItem(operative, item);
}

}  // namespace

// The dish is opened and finished within one deed, so this station's ingredient still passes
// through the compound and the stocks behind it are still taken.
void ItemMaker::StartCooker(const Step& step) {
    if (_operative->bubbleSpeaker) _operative->bubbleSpeaker->HideCurrentBubble();
    _operative->compound.StartCompound();
    step.cooker->Receive(_operative, step.output, object->Get<SpriteRenderer>());
    FinishCompound(step);
}

void ItemMaker::RestockStocker(const Step& step) {
    Stocker& stock = *step.stocker;
    // The difference in count drives the flights: going from 2 to 5 asks for three, while emptying
    // gives a negative number and so none.
    const int before = stock.Count();
    if (RestockMinigame()) stock.incrementValue = minigameIncrementValue;
    if (stock.IsDestock()) {
        stock.Decrement(stock.emptiedAtOnce ? before : std::min(stock.incrementValue, before));
    } else {
        stock.Increment();
    }
    StartRoutine(SpawnRestockerFlyingItems(&stock, step.output, stock.Count() - before));

    // Lines up the same station again until the stock is full. Without the check that the count
    // rose, a restock that adds nothing could repeat forever.
    const bool goesOn = stock.autoScheduleRestock && stock.Count() > before && stock.Count() < stock.maxCount;
    if (goesOn && !_operative->HasyAnyTargetInSchedule()) _operative->AddTarget(GetStation(), true);
}

// The parameters are held by value, since the routine outlives the Step they came from. The stock
// is checked again after each delay, and its display is refreshed as each item lands, though the
// count changed before take-off.
Routine ItemMaker::SpawnRestockerFlyingItems(Ref<Stocker> stocker, Ref<Item> item, int count) {
    if (!stocker->flyingItemsCountDependentOnIncrement) count = std::min(count, 1);
    for (; count > 0 && stocker; --count) {
        ItemFlights::Fly(item->GetInventorySprite(), *object, *item->object, [stocker] {
            if (stocker) stocker->RefreshDisplay();
        });
        co_await Seconds(stocker->flyingItemDelay);
    }
}

void ItemMaker::StartCompound(const Step& step) {
    _operative->compound.StartCompound();
    _operative->compound.AddIngredient(GetItem());
    M::EM()->OnCompoundIngredientAdded(step.output.Get(), true);
    if (_operative->bubbleSpeaker)
        _operative->bubbleSpeaker->ShowBubble(step.output->GetInventorySprite(), BubbleType::Compound);
    _operative->SetVirtualItem(step.output);
}

void ItemMaker::AddCompound(const Step& step) { AddOwnIngredient(step.output, false); }

void ItemMaker::AddOwnIngredient(Item* output, bool closeAfterCombine) {
    _operative->compound.AddIngredient(GetItem());
    M::EM()->OnCompoundIngredientAdded(output, false);
    if (output->type == ItemType::Virtual) _operative->SetVirtualItem(output);

    // A dish is only drawn into a bubble that is shown and holds the compound component; the
    // ingredient itself has been added by now in either case.
    const Bubble* const bubble = _operative->bubbleSpeaker ? _operative->bubbleSpeaker->bubble.Get() : nullptr;
    auto* const dish = bubble && bubble->IsShown() ? bubble->bubbleComponent.As<BubbleComponentCompound>() : nullptr;
    if (!dish) return;
    const auto* const station = object->Get<SpriteRenderer>();
    const Asset<Sprite> ingredient = GetItem() ? GetItem()->GetInventorySprite() : station ? station->sprite : nullptr;
    const Asset<Sprite> result = output->GetInventorySprite();
    // Closing needs both pictures. If one is missing, the bubble is hidden at once.
    if (closeAfterCombine && !(ingredient && result)) return _operative->bubbleSpeaker->HideCurrentBubble();
    dish->AddCompoundItem(ingredient, result, closeAfterCombine);
}

void ItemMaker::FinishCompound(const Step& step) {
    AddOwnIngredient(step.output, true);
    // Stock that goes into a dish is taken here, where SetActions takes it at planning for other
    // makers.
    _operative->compound.DecrementStockers();
    _operative->compound.compoundInProcess = false;
    if (step.output->type == ItemType::AutoServe) SendAutoServeItem(step);
    if (step.output->IsReal()) AddItemToInventory(step);
}

// The tray may have filled up since this was planned.
void ItemMaker::AddItemToInventory(const Step& step) {
    // The input goes first, because its slot may be the one that the output needs. Only if the
    // tray is still full is a pending removal forced, and only then comes the warning.
    _operative->RemoveInventoryItem(step.input);
    if (_operative->IsTrayFull()) ItemFlights::ForceRemoval();
    if (_operative->IsTrayFull()) return WarnOfFullTray();

    const Ref<FlyingObject> flight = ItemFlights::FlyToTray(*step.output, *object);
    _operative->AddInventoryItem(step.output);
    _operative->SetFlyingItem(step.output, flight);
}

// Whoever waited for it when the work began may have left.
void ItemMaker::SendAutoServeItem(const Step& step) {
    const Customer* const guest = GetTargetCustomer(step.output);
    if (!guest) return;
    const Ref<Order> order = guest->order.get();
    // Listed before take-off, so that another plan for the same item does not count this need a
    // second time.
    order->itemsInFlight.push_back(step.output);
    const OrderTarget* const place = guest->orderTarget;
    const Object& goal = place && place->autoServeFlyingTarget ? *place->autoServeFlyingTarget : *guest->object;
    ItemFlights::Fly(step.output->GetInventorySprite(), *object, goal,
                     [operative = _operative, order, item = step.output] { ServeLandedItem(operative, order, item); });
}

void ItemMaker::WarnOfFullTray() const {
    DebugManager::Log("There is no room in inventory");
    M::EM()->OnInventoryFull();
    const Ref<UIManager> ui = M::UI();
    if (ui && ui->scoreLabelCanvas && _operative->bubbleSpeaker)
        ui->scoreLabelCanvas->ShowWarningLabel(_operative->bubbleSpeaker, "inventory_full");
}
