#include "input/tutorials/Tutorial.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "engine/scene/Object.h"
#include "level/Critter.h"
#include "level/LevelManager.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "ui/Popup.h"
#include "world/items/Item.h"
#include "world/operatives/Operative.h"
#include "world/orders/Order.h"
#include "world/places/OrderTarget.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/OrderTerminal.h"

// A word of the "#triggerEvent" column, and what it listens to for as long as the listener lives.
struct Tutorial::Trigger {
    using Listen = void (*)(Tutorial& tutorial, Tracked* listener);

    template <auto EVENT>
    static void Any(Tutorial& tutorial, Tracked* listener) {
        (M::EM()->*EVENT).Subscribe(listener, [&tutorial] { tutorial.HandleAction(); });
    }

    template <auto EVENT, auto HANDLER>
    static void Kind(Tutorial& tutorial, Tracked* listener) {
        (M::EM()->*EVENT).Subscribe(listener, [&tutorial](auto... told) { (tutorial.*HANDLER)(told...); });
    }

    std::string_view keyword;
    Listen listen;
};

namespace {

bool IsWanted(const std::string& wanted, const Item& item) { return wanted == item.object->name; }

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
     [](Tutorial& tutorial, Tracked* listener) {
         Trigger::Kind<&EventManager::PopupShow, &Tutorial::OnPopupShow>(tutorial, listener);
         Trigger::Kind<&EventManager::ReturnToPopupView, &Tutorial::OnPopupShow>(tutorial, listener);
     }},
    {"PopupClose",
     [](Tutorial& tutorial, Tracked* listener) {
         M::EM()->PopupHide.Subscribe(listener, [&tutorial](Popup* popup) {
             const std::string& name = popup->object->name;
             if (name == tutorial.row.param || name == tutorial.row.objectName) tutorial.HandleAction();
         });
     }},
    {"OrderShown",
     [](Tutorial& tutorial, Tracked* listener) {
         M::EM()->OrderShown.Subscribe(listener, [&tutorial](Order* order, Bubble* bubble) {
             const std::string& dish = tutorial.row.value;
             if (dish.empty() || order->ContainsItemName(dish)) tutorial.OnOrderShown(*order, bubble);
         });
     }},
    {"OnOrderServed",
     [](Tutorial& tutorial, Tracked* listener) {
         M::EM()->OrderComplete.Subscribe(listener, [&tutorial](Order* order, bool served) {
             const std::string& dish = tutorial.row.value;
             if (dish.empty() || (served && order->ContainsItemName(dish))) tutorial.HandleAction();
         });
     }},
    {"NewItemShown",
     [](Tutorial& tutorial, Tracked* listener) {
         M::EM()->NewItemShown.Subscribe(listener, [&tutorial](Item* item) {
             if (IsWanted(tutorial.row.objectName, *item)) tutorial.HandleAction(item->object);
         });
     }},
    {"CleanEvent",
     [](Tutorial& tutorial, Tracked* listener) {
         M::EM()->CleanEvent.Subscribe(listener, [&tutorial](BubbleSpeaker* place) {
             const Ref<OrderTarget> table = place ? place->object->Get<OrderTarget>() : nullptr;
             if (table) tutorial.HandleAction(table->object, [table] { return table->NeedsCleaning(); });
         });
     }},
    {"OrderTerminalCalled",
     [](Tutorial& tutorial, Tracked* listener) {
         M::EM()->OrderTerminalCalled.Subscribe(listener, [&tutorial](OrderTerminal* terminal) {
             tutorial.HandleAction(terminal->object,
                                   [bell = Ref<OrderTerminal>(terminal)] { return bell->PredictSuccess(); });
         });
     }},
    {"CritterShowed",
     [](Tutorial& tutorial, Tracked* listener) {
         M::EM()->CritterShowed.Subscribe(listener, [&tutorial](Critter* critter) {
             tutorial.HandleAction(critter->object, [out = Ref<Critter>(critter)] { return out->visible; });
         });
     }},
    {"OnCookerDone",
     [](Tutorial& tutorial, Tracked* listener) {
         M::EM()->CookerChangeState.Subscribe(listener, [&tutorial](ItemCooker* cooker, CookerState state, const CookerRecipe*) {
             if (state == CookerState::Done && cooker->object->name == tutorial.row.objectName)
                 tutorial.HandleAction(cooker->object);
         });
     }},
    {"OnCookerStartCooking",
     [](Tutorial& tutorial, Tracked* listener) {
         M::EM()->CookerChangeState.Subscribe(listener, [&tutorial](ItemCooker* cooker, CookerState state, const CookerRecipe*) {
             if (state == CookerState::Cooking && cooker->object->name == tutorial.row.value) tutorial.HandleAction();
         });
     }},
    {"TogglableEnabled",
     [](Tutorial& tutorial, Tracked* listener) {
         M::EM()->TogglableEnabled.Subscribe(listener, [&tutorial](Object* toggled) {
             Object* const part = toggled ? toggled->FindDescendant(tutorial.row.objectName) : nullptr;
             if (part) tutorial.HandleAction(part);
         });
     }},
    {"TutorialFinished",
     [](Tutorial& tutorial, Tracked* listener) {
         M::EM()->TutorialEventFinished.Subscribe(listener, [&tutorial](const std::string& finishedId) {
             if (finishedId == tutorial.row.finishedId) tutorial.HandleAction();
         });
     }},
};

void Tutorial::Init() {
    if (IsSeen()) return;
    const auto trigger = std::ranges::find(TRIGGERS, row.trigger, &Trigger::keyword);
    if (trigger == std::end(TRIGGERS))
        return DebugManager::LogError(Concat("Tutorial ", row.uniqueId, " has an unknown trigger: ", row.trigger));
    _listener = std::make_unique<Tracked>();
    trigger->listen(*this, _listener.get());
}

void Tutorial::OnOrderShown(const Order&, Bubble*) { HandleAction(); }
void Tutorial::OnPopupShow(Popup*) { HandleAction(); }
void Tutorial::OnLocationMarkerShown(LocationMarker*) { HandleAction(); }
void Tutorial::OnMinigameStarted(Minigame*) { HandleAction(); }

void Tutorial::OnItemPicked(const Operative* operative, Item* item) {
    if (operative == M::LM()->GetMainOperative() && item && IsWanted(row.value, *item)) HandleAction();
}
