/*
 * Reads the level as it stands into one Glance: guests, places, stations and operatives, in that
 * order. Orders and bills are read from the bubbles over the guests, whose pictures are matched to
 * items through the Cookbook. The previous Glance is needed for orders whose bubble has gone while
 * they are being served. AskedFor stands apart and answers what a tutorial wants tapped, and the
 * other methods answer questions about a Glance already taken.
 */
#include "plays/player/Glance.h"

#include "core/M.h"
#include "engine/queries/Collider.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/controls/Button.h"
#include "input/ButtonBlocker.h"
#include "input/InputManager.h"
#include "level/Critter.h"
#include "level/LevelManager.h"
#include "level/props/HiddenObject.h"
#include "level/props/Stageable.h"
#include "plays/player/Cookbook.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleComponentKinds.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "ui/Popup.h"
#include "ui/UIManager.h"
#include "world/actors/ClickableActor.h"
#include "world/customers/Customer.h"
#include "world/operatives/Operative.h"
#include "world/orders/Order.h"
#include "world/places/KeySetter.h"
#include "world/places/OrderTarget.h"
#include "world/places/OrderTargetSlot.h"
#include "world/stations/CheckoutRegister.h"
#include "world/stations/OrderTerminal.h"
#include "world/stations/ProgressPoint.h"
#include "world/stations/Stocker.h"

namespace {

const Bubble* BubbleOver(const Object& object) {
    const BubbleSpeaker* const speaker = object.Get<BubbleSpeaker>();
    return speaker && speaker->bubble && speaker->bubble->IsShown() ? speaker->bubble.Get() : nullptr;
}

bool CanBeTapped(const Object& object) {
    const Collider* const collider = object.Get<Collider>();
    return collider && collider->IsActiveAndEnabled();
}

// A stock, a raw dish or one in the making may have the same picture.
const Item* DishPictured(const Asset<Sprite>& picture) {
    // The first item that passes is the answer. It must either need no carrying, or have a route
    // and not be a stock that can be refilled; a picture with no such item gives null and DishesIn
    // drops it.
    for (const auto& [name, item] : M::LM()->availableItems) {
        if (!item || item->GetInventorySprite() != picture || item->type == ItemType::Virtual) continue;
        const Cookbook::Route route = Cookbook::RouteTo(item);
        const bool isStock =
            item->object->Get<Stocker>() && !Cookbook::RouteToRefill(*item->object->Get<Stocker>()).empty();
        if (item->NeedsNoCarrying() || (!route.empty() && !isStock)) return item;
    }
    return nullptr;
}

Dishes DishesIn(const Bubble& bubble) {
    Dishes dishes;
    for (const auto& picture : bubble.GetSprites())
        if (const Item* dish = DishPictured(picture)) dishes.push_back(dish);
    return dishes;
}

void ReadBubble(Glance& glance, Customer& guest, const Bubble& bubble) {
    const bool asks = bubble.GetBubbleType() == BubbleType::Hearts || bubble.GetBubbleType() == BubbleType::Fill;
    // Other kinds of bubble are no order, and a guest without a place has no station to be served
    // at. The check for pictures must come before front() is read below.
    if (!asks || !guest.orderTarget || bubble.GetSprites().empty()) return;
    CheckoutRegister* const till = M::LM()->GetCheckoutRegister();
    const bool isAtTill = till && till->IsCheckoutLine(guest.orderTarget);
    const bool pays = std::ranges::count(*M::UI()->PaymentSprites(), bubble.GetSprites().front()) > 0;
    // A guest who pays in a checkout line is dealt with at the till, and one who pays elsewhere at
    // their own place. The first picture alone decides between bill and order.
    OperativeTarget* const station = isAtTill && pays ? till : guest.orderTarget->object->Get<OperativeTarget>();
    if (station)
        (pays ? glance.bills : glance.orders).push_back({&guest, station, DishesIn(bubble), bubble.GetMoodValue()});
}

void LookAtGuests(Glance& glance, const Glance& last) {
    for (Customer* guest : Scenes::FindAll<Customer>()) {
        if (guest->ignoreHint) continue;  // the story has asked that they be left alone
        // Dishes on their way are noted whether or not a bubble is shown; Forecast takes them off
        // the orders so that they are not made twice.
        if (guest->order) std::ranges::copy(guest->order->itemsInFlight, std::back_inserter(glance.inTheAir));
        const auto remembered =
            std::ranges::find(last.orders, guest, [](const Wish& wish) { return wish.guest.Get(); });
        if (const Bubble* bubble = BubbleOver(*guest->object)) {
            ReadBubble(glance, *guest, *bubble);
        } else if (remembered != last.orders.end() && remembered->station && remembered->station->IsWorking()) {
            // While the station is being worked at, the order is carried over with its old hearts.
            // Without it, the dishes meant for this guest would look unwanted on the tray.
            glance.orders.push_back(*remembered);
        }
        const CustomerAction doing = guest->CurrentAction();
        // The flags here are added as 0 or 1. A guest counts until they have paid, as long as they
        // have an order event and their action is not past Checkout.
        glance.guests += !guest->paid && guest->orderEvent && doing <= CustomerAction::Checkout;
        glance.guestsOnTheirWayToPay += doing == CustomerAction::ProceedToCheckout && guest->GetCurrentTarget();
        glance.guestsAtTheirMeal += doing == CustomerAction::Consume && !guest->HasNextOrder() && guest->orderTarget &&
                                    guest->orderTarget->paymentType == PaymentType::AtDesk;
        glance.guestsWaitForAPlace |=
            guest->currentTarget && !guest->orderTarget && guest->nextAction <= CustomerAction::Think;
    }
    // Fewest hearts first, so hearts of 3, 1 and 2 become 1, 2 and 3. The chores take the front as
    // the most pressing, and the stable sort keeps equals in the order in which they were found.
    std::ranges::stable_sort(glance.orders, {}, &Wish::hearts);
    std::ranges::stable_sort(glance.bills, {}, &Wish::hearts);
}

void LookAtPlace(Glance& glance) {
    for (const OrderTarget* place : Scenes::FindAll<OrderTarget>())
        if (auto* station = place->NeedsCleaning() ? place->object->Get<OperativeTarget>() : nullptr)
            if (station->IsActiveAndEnabled()) glance.dirtyPlaces.push_back(station);
    // If several points are unfinished, the last one found is kept.
    for (ProgressPoint* point : Scenes::FindAll<ProgressPoint>())
        if (point->progress < 1) glance.building = point;
    // Critters are listed before hidden things, and the chore that picks up finds takes the front
    // one.
    for (const Critter* critter : Scenes::FindAll<Critter>())
        if (CanBeTapped(*critter->object)) glance.finds.push_back(critter->object);
    for (const HiddenObject* thing : Scenes::FindAll<HiddenObject>())
        if (CanBeTapped(*thing->object)) glance.finds.push_back(thing->object);
    for (const ClickableActor* actor : Scenes::FindAll<ClickableActor>())
        if (BubbleOver(*actor->object)) glance.intruders.push_back(actor->object);
}

// More guests show its key than there are places of that key which nobody has taken.
bool IsKeyWanted(const Item* key) {
    const auto showsIt = [&](const Customer* guest) { return guest->key == key && !guest->orderTarget; };
    const auto isOnItsWay = [&](const OrderTargetSlot* slot) {
        const OrderTarget* const place = slot->orderTarget;
        return place && place->key == key && !place->customer && !place->isDirty;
    };
    // If two guests show the key and one free, clean place has it, 2 > 1 and another is wanted.
    // Once a second place has it, 2 > 2 fails and the key is left alone, so no more places are set
    // than there are guests for them.
    return std::ranges::count_if(Scenes::FindAll<Customer>(), showsIt) >
           std::ranges::count_if(Scenes::FindAll<OrderTargetSlot>(), isOnItsWay);
}

bool IsCalling(const OperativeTarget& station) {
    const Object& object = *station.object;
    // The first component found settles the answer, so a station with an idle terminal is not
    // tried as anything else. A prop with another action type is the exception and falls through
    // to the last line.
    if (object.Get<OrderTerminal>()) return BubbleOver(object);
    if (const auto* keys = object.Get<KeySetter>()) return keys->PredictSuccess() && IsKeyWanted(object.Get<Item>());
    if (const auto* stock = object.Get<Stocker>()) return stock->IsDestock() && stock->Count() > 0;
    // True only at the last stage: with three stages, index 2 gives 2 + 1 == 3.
    if (const auto* prop = object.Get<Stageable>(); prop && prop->autoActionType == Stageable::ActionType::NextStage)
        return prop->CurrentStageIndex() + 1 == std::ssize(prop->stages);
    return station.disappearAfterInteraction && CanBeTapped(object);
}

void LookAtStations(Glance& glance) {
    for (OperativeTarget* station : Scenes::FindAll<OperativeTarget>())
        if (IsCalling(*station)) glance.calls.push_back(station);
}

void LookAtOperatives(Glance& glance) {
    for (const Operative* operative : M::LM()->operatives) {
        if (!operative) continue;
        // Whoever does not have the Main role counts as a helper, the second player included if
        // they are among the operatives.
        auto& jobs = operative->role == OperativeRole::Main ? glance.jobs : glance.helpersJobs;
        std::ranges::copy(operative->Jobs(), std::back_inserter(jobs));
    }
    const Operative* const main = M::LM()->GetMainOperative();
    if (!main) return;
    glance.traySize = main->inventorySize;
    // One entry is added for each slot, in slot order. ThrowAway relies on this: it uses a dish's
    // index here to find its view in the inventory strip.
    for (int slot = 0; slot < main->InventoryCount(); ++slot) glance.tray.push_back(main->GetItemData(slot).item);
}

}  // namespace

std::optional<Request> Glance::AskedFor() {
    // A question on display goes before a hint, and a hint before the button blocker. No value at
    // all means that nothing is asked; a Request with a null target means that something is, but
    // no object is named, and Finger then taps an empty part of the screen.
    if (const auto* question = Scenes::Find<BubbleComponentTutorialQuestion>())
        return Request{question->tutorialButtonYes->object};
    const TutorialBlocker hint = M::IN()->GetTutorialBlocker();
    if (hint.event || hint.action) return Request{hint.object.Get()};
    const ButtonBlocker& blocker = *M::UI()->buttonBlocker;
    if (!blocker.ServesTutorial()) return {};
    // Where any click will do, the target is left null even if the blocker names a button.
    const bool isAnyClickEnough = M::UI()->clickToContinueTutorialPopup->IsListed();
    const Button* const button = blocker.GetExceptionButton();
    return Request{button && !isAnyClickEnough ? button->object : nullptr};
}

// Only the orders of the last Glance are used, so an empty one will do for the first look, at the
// cost of orders whose bubble is already hidden.
Glance Glance::Take(const Glance& last) {
    Glance glance;
    LookAtGuests(glance, last);
    LookAtPlace(glance);
    LookAtStations(glance);
    LookAtOperatives(glance);
    return glance;
}

bool Glance::IsLinedUp(const OperativeTarget* station) const {
    // Jobs of the helpers count too, so two operatives are not sent to the same station.
    return std::ranges::count(jobs, station) + std::ranges::count(helpersJobs, station) > 0;
}

bool Glance::ShowsWork() const {
    // Finds, buildings and the helpers' jobs are not counted as work here.
    return !orders.empty() || !bills.empty() || !dirtyPlaces.empty() || !jobs.empty() || !intruders.empty() ||
           !calls.empty();
}

bool Glance::Serves(const OperativeTarget* job) const {
    // Answers true while an order is still open at the job's station, which is how GathersOrders
    // tells that a series of servings has begun.
    return std::ranges::count(orders, job, [](const Wish& order) { return order.station.Get(); }) > 0;
}
