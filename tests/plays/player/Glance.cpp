#include "plays/player/Glance.h"

#include "core/M.h"
#include "engine/queries/Collider.h"
#include "engine/scene/Scenes.h"
#include "level/Critter.h"
#include "level/LevelManager.h"
#include "level/props/HiddenObject.h"
#include "plays/player/Cookbook.h"
#include "presentation/bubbles/Bubble.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "ui/UIManager.h"
#include "world/actors/ClickableActor.h"
#include "world/customers/Customer.h"
#include "world/operatives/Operative.h"
#include "world/places/OrderTarget.h"
#include "world/stations/CheckoutRegister.h"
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
    for (const auto& [name, item] : M::LM()->availableItems) {
        if (!item || item->GetInventorySprite() != picture || item->type == ItemType::Virtual) continue;
        const Cookbook::Route route = Cookbook::RouteTo(item);
        const bool isStock =
            item->object->Get<Stocker>() && !Cookbook::RouteToRefill(*item->object->Get<Stocker>()).empty();
        if (item->type == ItemType::Service || (!route.empty() && !isStock)) return item;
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
    if (!asks || !guest.orderTarget || bubble.GetSprites().empty()) return;
    CheckoutRegister* const till = M::LM()->GetCheckoutRegister();
    const bool isAtTill = till && till->IsCheckoutLine(guest.orderTarget);
    OperativeTarget* const station = isAtTill ? till : guest.orderTarget->object->Get<OperativeTarget>();
    const bool pays = std::ranges::count(*M::UI()->PaymentSprites(), bubble.GetSprites().front()) > 0;
    if (station)
        (pays ? glance.bills : glance.orders).push_back({&guest, station, DishesIn(bubble), bubble.GetMoodValue()});
}

void LookAtGuests(Glance& glance, const Glance& last) {
    for (Customer* guest : Scenes::FindAll<Customer>()) {
        const auto remembered =
            std::ranges::find(last.orders, guest, [](const Wish& wish) { return wish.guest.Get(); });
        if (const Bubble* bubble = BubbleOver(*guest->object)) {
            ReadBubble(glance, *guest, *bubble);
        } else if (remembered != last.orders.end() && remembered->station && remembered->station->IsWorking()) {
            glance.orders.push_back(*remembered);
        }
        const CustomerAction doing = guest->CurrentAction();
        glance.guests += !guest->paid && guest->orderEvent && doing <= CustomerAction::Checkout;
        glance.guestsOnTheirWayToPay += doing == CustomerAction::ProceedToCheckout && guest->GetCurrentTarget();
        glance.guestsAtTheirMeal += doing == CustomerAction::Consume;
        glance.guestsWaitForAPlace |=
            guest->currentTarget && !guest->orderTarget && guest->nextAction <= CustomerAction::Think;
    }
    std::ranges::stable_sort(glance.orders, {}, &Wish::hearts);
    std::ranges::stable_sort(glance.bills, {}, &Wish::hearts);
}

void LookAtPlace(Glance& glance) {
    for (const OrderTarget* place : M::LM()->orderTargets)
        if (auto* station = place && place->NeedsCleaning() ? place->object->Get<OperativeTarget>() : nullptr)
            if (station->IsActiveAndEnabled()) glance.dirtyPlaces.push_back(station);
    for (const Critter* critter : Scenes::FindAll<Critter>())
        if (CanBeTapped(*critter->object)) glance.finds.push_back(critter->object);
    for (const HiddenObject* thing : Scenes::FindAll<HiddenObject>())
        if (CanBeTapped(*thing->object)) glance.finds.push_back(thing->object);
    for (const ClickableActor* actor : Scenes::FindAll<ClickableActor>())
        if (BubbleOver(*actor->object)) glance.intruders.push_back(actor->object);
}

void LookAtOperatives(Glance& glance) {
    for (const Operative* operative : M::LM()->operatives) {
        if (!operative) continue;
        auto& jobs = operative->role == OperativeRole::Main ? glance.jobs : glance.helpersJobs;
        std::ranges::copy(operative->Jobs(), std::back_inserter(jobs));
    }
    const Operative* const main = M::LM()->GetMainOperative();
    if (!main) return;
    glance.traySize = main->inventorySize;
    for (int slot = 0; slot < main->InventoryCount(); ++slot) glance.tray.push_back(main->GetItemData(slot).item);
}

}  // namespace

Glance Glance::Take(const Glance& last) {
    Glance glance;
    LookAtGuests(glance, last);
    LookAtPlace(glance);
    LookAtOperatives(glance);
    return glance;
}

bool Glance::IsLinedUp(const OperativeTarget* station) const {
    return std::ranges::count(jobs, station) + std::ranges::count(helpersJobs, station) > 0;
}

bool Glance::ShowsWork() const {
    return !orders.empty() || !bills.empty() || !dirtyPlaces.empty() || !jobs.empty() || !intruders.empty();
}
