/*
 * Turns events of the game into calls of HandleAction for a hint. Init looks the row's trigger
 * word up in a table and runs the function beside it, which subscribes the hint. When the event
 * comes, a handler may compare it with cells of the row and hand over a target and a condition.
 * HandleAction stores these, and CanShow asks the condition again before the hint opens, so it
 * must be able to answer later than the event.
 */
#include "input/tutorials/Tutorial.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "engine/scene/Object.h"
#include "level/Critter.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "ui/Popup.h"
#include "world/customers/Customer.h"
#include "world/items/Item.h"
#include "world/operatives/Operative.h"
#include "world/orders/Order.h"
#include "world/places/OrderTarget.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/OperativeTarget.h"
#include "world/stations/OrderTerminal.h"

// A word of the "#triggerEvent" column, and what it listens to.
struct Tutorial::Trigger {
    using Listen = void (*)(Tutorial& tutorial);

    // For events whose mere arrival is enough: no target goes along, so Activate looks up the
    // row's own. The callback keeps a reference, so the tutorial must stay at its address while it
    // is subscribed.
    template <auto EVENT>
    static void Any(Tutorial& tutorial) {
        (M::EM()->*EVENT).Subscribe(&tutorial, [&tutorial] { tutorial.HandleAction(); });
    }

    // Passes the event's arguments on to a member function, whose parameters must therefore fit
    // those of the event.
    template <auto EVENT, auto HANDLER>
    static void Kind(Tutorial& tutorial) {
        (M::EM()->*EVENT).Subscribe(&tutorial, [&tutorial](auto... told) { (tutorial.*HANDLER)(told...); });
    }

    std::string_view keyword;
    Listen listen;
};

namespace {

bool IsWanted(const std::string& wanted, const Item& item) { return wanted == item.object->name; }

// Looks at the main operative's slots alone; without such an operative nothing counts as carried.
bool IsCarried(const std::string& dish) {
    const Operative* const operative = M::LM()->GetMainOperative();
    if (!operative) return false;
    for (int slot = 0; slot < operative->InventoryCount(); ++slot)
        if (const Item* const item = operative->GetItemData(slot).item; item && IsWanted(dish, *item)) return true;
    return false;
}

bool IsStillWanted(const Order& order, const std::string& dish) {
    // Without a dish, anything left on the order will do. With one, say soup, an order still
    // lacking soup counts until a soup is on the tray; then IsCarried ends it, though the order
    // itself is not yet served.
    const auto isWanted = [&](const Item* item) { return dish.empty() || (item && IsWanted(dish, *item)); };
    return order.active && std::ranges::any_of(order.itemsLeft, isWanted) && !IsCarried(dish);
}

bool HasThinker(const OrderTarget& place) {
    return place.customer && place.customer->CurrentAction() == CustomerAction::Think;
}

}  // namespace

const Tutorial::Trigger Tutorial::TRIGGERS[] = {
    {"ContentLoaded", Trigger::Any<&EventManager::ContentLoaded>},
    {"MenuShown", Trigger::Any<&EventManager::MenuShown>},
    {"MenuTransitionEnded", Trigger::Any<&EventManager::SceneTransitionEnded>},
    {"MLTransitionAnimationEnded", Trigger::Any<&EventManager::MLTransitionAnimationEnded>},
    {"NavbarScoreAnimationEnded", Trigger::Any<&EventManager::NavbarScoreAnimationEnd>},
    {"CollectibleUnlocked", Trigger::Any<&EventManager::CollectibleUnlocked>},
    {"CollectiblePurchased", Trigger::Any<&EventManager::CollectiblePurchased>},
    {"ObjectiveOpened", Trigger::Any<&EventManager::ObjectiveOpened>},
    {"GameplayStarted", Trigger::Any<&EventManager::GameplayStarted>},
    {"ElementPicked", Trigger::Any<&EventManager::GameplayStarted>},
    {"CustomerPaid", Trigger::Any<&EventManager::CustomerPaid>},
    {"OnCustomerCheckout", Trigger::Any<&EventManager::CustomerCheckout>},

    {"LocationMarkerStateShown",
     Trigger::Kind<&EventManager::LocationMarkerStateShown, &Tutorial::OnLocationMarkerShown>},
    {"MinigameStarted", Trigger::Kind<&EventManager::MinigameStarted, &Tutorial::OnMinigameStarted>},
    {"ItemPicked", Trigger::Kind<&EventManager::ItemPicked, &Tutorial::OnItemPicked>},
    {"PopupShow",
     [](Tutorial& tutorial) {
         // Coming back to a popup counts like opening it. The handler does not look at which popup
         // it is, so any narrowing comes later, from the row's conditions and target in Activate.
         Trigger::Kind<&EventManager::PopupShow, &Tutorial::OnPopupShow>(tutorial);
         Trigger::Kind<&EventManager::ReturnToPopupView, &Tutorial::OnPopupShow>(tutorial);
     }},
    {"PopupClose",
     [](Tutorial& tutorial) {
         M::EM()->PopupHide.Subscribe(&tutorial, [&tutorial](Popup* popup) {
             const std::string& name = popup->object->name;
             if (name == tutorial.row.param || name == tutorial.row.objectName) tutorial.HandleAction();
         });
     }},
    {"OrderShown",
     [](Tutorial& tutorial) {
         M::EM()->OrderShown.Subscribe(&tutorial, [&tutorial](Order* order, Bubble* bubble) {
             const std::string& dish = tutorial.row.value;
             if (dish.empty() || order->ContainsItemName(dish)) tutorial.OnOrderShown(*order, bubble);
         });
     }},
    {"OnOrderServed",
     [](Tutorial& tutorial) {
         M::EM()->OrderComplete.Subscribe(&tutorial, [&tutorial](Order* order, bool served) {
             const std::string& dish = tutorial.row.value;
             // Without a dish, any completed order will do, served or not; with one, it has to be
             // served and contain the dish.
             if (dish.empty() || (served && order->ContainsItemName(dish))) tutorial.HandleAction();
         });
     }},
    {"NewItemShown",
     [](Tutorial& tutorial) {
         M::EM()->NewItemShown.Subscribe(&tutorial, [&tutorial](Item* item) {
             if (IsWanted(tutorial.row.objectName, *item)) tutorial.HandleAction(item->object);
         });
     }},
    {"CleanEvent",
     [](Tutorial& tutorial) {
         M::EM()->CleanEvent.Subscribe(&tutorial, [&tutorial](BubbleSpeaker* place) {
             // The event may come without a place, and a speaker need not be a table; both are
             // passed over.
             const Ref<OrderTarget> table = place ? place->object->Get<OrderTarget>() : nullptr;
             if (table) tutorial.HandleAction(table->object, [table] { return table->NeedsCleaning(); });
         });
     }},
    {"OrderTerminalCalled",
     [](Tutorial& tutorial) {
         M::EM()->OrderTerminalCalled.Subscribe(&tutorial, [&tutorial](OrderTerminal* terminal) {
             tutorial.HandleAction(terminal->object,
                                   [bell = Ref<OrderTerminal>(terminal)] { return bell->PredictSuccess(); });
         });
     }},
    {"CritterShowed",
     [](Tutorial& tutorial) {
         M::EM()->CritterShowed.Subscribe(&tutorial, [&tutorial](Critter* critter) {
             // There are two ways to lapse: this critter can no longer be caught, or one has
             // already been found in this gameplay.
             tutorial.HandleAction(critter->object, [out = Ref<Critter>(critter)] {
                 return out->CanBeCaught() && !M::LM()->MainGameplay()->critterFound;
             });
         });
     }},
    {"GuestStillThinks",
     [](Tutorial& tutorial) {
         M::EM()->PathWalkerReachedTarget.Subscribe(&tutorial, [&tutorial](PathWalker* walker, PathTarget* target) {
             if (walker != M::LM()->GetMainOperative()) return;
             const Ref<OrderTarget> place = target->object->Get<OrderTarget>();
             // One test serves twice: now, to pass over places without a thinking guest, and again
             // from CanShow, when the guest may have stopped thinking. It also covers a null
             // place, so place->object may follow.
             const auto isEarly = [place] { return place && HasThinker(*place); };
             if (isEarly()) tutorial.HandleAction(place->object, isEarly);
         });
     }},
    {"OnCookerDone",
     [](Tutorial& tutorial) {
         M::EM()->CookerChangeState.Subscribe(
             &tutorial, [&tutorial](ItemCooker* cooker, CookerState state, const CookerRecipe*) {
                 if (state == CookerState::Done && cooker->object->name == tutorial.row.objectName)
                     tutorial.HandleAction(cooker->object);
             });
     }},
    {"OnCookerStartCooking",
     [](Tutorial& tutorial) {
         M::EM()->CookerChangeState.Subscribe(
             &tutorial, [&tutorial](ItemCooker* cooker, CookerState state, const CookerRecipe*) {
                 // Here value names the cooker and no target is passed, unlike at the Done
                 // trigger, so objectName is free for what the hint points at.
                 if (state == CookerState::Cooking && cooker->object->name == tutorial.row.value)
                     tutorial.HandleAction();
             });
     }},
    {"TogglableEnabled",
     [](Tutorial& tutorial) {
         M::EM()->TogglableEnabled.Subscribe(&tutorial, [&tutorial](Object* toggled) {
             // The event tells of a whole object, but the hint points at a part below it, and does
             // not react if there is none by that name.
             Object* const part = toggled ? toggled->FindDescendant(tutorial.row.objectName) : nullptr;
             if (part) tutorial.HandleAction(part);
         });
     }},
    {"TutorialFinished",
     [](Tutorial& tutorial) {
         M::EM()->TutorialEventFinished.Subscribe(&tutorial, [&tutorial](const std::string& finishedId) {
             // Chains hints: FinishCurrentEvent sends the id of the hint that ended, and the one
             // that waits for it reacts.
             if (finishedId == tutorial.row.finishedId) tutorial.HandleAction();
         });
     }},
};

// Also a hint that this player has seen: another may be playing before the game ends.
void Tutorial::Init() {
    const auto trigger = std::ranges::find(TRIGGERS, row.trigger, &Trigger::keyword);
    if (trigger == std::end(TRIGGERS))
        return DebugManager::LogError(Concat("Tutorial ", row.uniqueId, " has an unknown trigger: ", row.trigger));
    // Seen hints are subscribed as well; HandleAction turns them away for as long as the current
    // profile lists them.
    trigger->listen(*this);
}

// Nobody is sent for what is on the tray, or was served while another hint was shown.
void Tutorial::OnOrderShown(const Order& order, Bubble* bubble) {
    // Set before HandleAction, since Show passes it on as the thing explained. An order without a
    // bubble clears what an earlier one left.
    _wish = bubble ? bubble->object : nullptr;
    // No target goes along: the hint points at the row's object, while the condition follows this
    // one order.
    HandleAction(nullptr,
                 [this, shown = Ref<const Order>(&order)] { return shown && IsStillWanted(*shown, row.value); });
}

void Tutorial::OnPopupShow(Popup*) { HandleAction(); }
void Tutorial::OnLocationMarkerShown(LocationMarker*) { HandleAction(); }
void Tutorial::OnMinigameStarted(Minigame*) { HandleAction(); }

// Other operatives are passed over, and so is a pick that brings no item.
void Tutorial::OnItemPicked(const Operative* operative, Item* item) {
    if (operative == M::LM()->GetMainOperative() && item && IsWanted(row.value, *item)) HandleAction();
}
