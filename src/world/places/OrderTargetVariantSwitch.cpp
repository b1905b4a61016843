/*
 * Builds an order place from the template that matches a key and puts it into a slot. SetKey
 * checks the key, has Build make an inactive copy that takes the slot at once, initialises it, and
 * lets Reveal bring it into view by animation or by a flying item. Both ways end in
 * OrderTargetSlot::Open, which activates the copy and calls its guests. PlaceFor works the other
 * way round and finds, among the places built so far, the one that suits a guest.
 */
#include "world/places/OrderTargetVariantSwitch.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "presentation/feedback/FlyingCanvas.h"
#include "ui/UIManager.h"
#include "world/customers/Customer.h"
#include "world/orders/OrderManager.h"
#include "world/paths/Movement.h"
#include "world/places/OrderTarget.h"
#include "world/places/OrderTargetSlot.h"
#include "world/stations/ServicePoint.h"

template class Registered<OrderTargetVariantSwitch>;

namespace {

// The slot's node is the default; a service point on the slot replaces it and supplies the other
// settings.
void AddServicePoint(OrderTarget& variant, const OrderTargetSlot& slot) {
    ServicePoint& added = *variant.object->GetOrAdd<ServicePoint>();
    added.node = slot.node;
    const ServicePoint* const model = slot.object->Get<ServicePoint>();
    if (!model) return;
    added.node = model->node;
    added.workDirection = model->workDirection;
    added.operativeRole = model->operativeRole;
    added.autoBill = model->autoBill;
    added.cleaner = model->cleaner;
    added.postInteractionTarget = model->postInteractionTarget;
    added.destroyAfterClean = model->destroyAfterClean;
}

}  // namespace

void OrderTargetVariantSwitch::Describe(Class<OrderTargetVariantSwitch>& table) {
    table.Field<&OrderTargetVariantSwitch::keys>();
    table.Field<&OrderTargetVariantSwitch::orderTargetTemplates>();
    table.Field<&OrderTargetVariantSwitch::orderTargetSlots>();
}

OrderTargetSlot* OrderTargetVariantSwitch::GetSlot() const { return OrderTargetSlot::FirstFree(orderTargetSlots); }

OrderTarget* OrderTargetVariantSwitch::PlaceFor(const Customer& guest, OrderTarget* asked) {
    const auto* const rack = asked ? asked->object->Get<OrderTargetVariantSwitch>() : nullptr;
    // Places without a switch are passed through unchanged, so callers need not tell them apart.
    if (!rack) return asked;
    OrderTarget* best = asked;
    for (const OrderTargetSlot* slot : rack->orderTargetSlots) {
        OrderTarget* const place = slot ? slot->orderTarget.Get() : nullptr;
        if (!place || place->key != guest.key || !place->object->IsActiveInHierarchy()) continue;
        // A place the guest already holds wins over any other, so the loop goes on after a first
        // match: if slot 0 fits but slot 1 is held, the answer is slot 1.
        if (place->IsHeldBy(guest)) return place;
        // Comparing with asked keeps the first match. If nothing matches, the guest gets the place
        // it asked for.
        if (best == asked && place->GetCustomerTarget() == place && place->Capacity() >= guest.GroupSize())
            best = place;
    }
    return best;
}

void OrderTargetVariantSwitch::SetKey(Vec3 setterPosition, Item* key, OrderTargetSlot& slot) {
    const auto index = static_cast<size_t>(std::find(keys.begin(), keys.end(), key) - keys.begin());
    // A key that is not found has the index keys.size() and is refused here. With 3 keys and 2
    // templates, the third key is refused as well.
    if (!key || index >= std::min(keys.size(), orderTargetTemplates.size()) || !orderTargetTemplates[index]) return;

    OrderTarget& variant = Build(*orderTargetTemplates[index], slot);
    // The key must be set before Reveal, which takes the flying sprite from it, and Init must be
    // done before the place can open, which may happen within Reveal.
    variant.key = key;
    variant.Init();
    Reveal(variant, slot, setterPosition);

    M::LM()->MainGameplay()->CheckSeriesBonus(InteractionType::Service);
    // Added straight away, although the place may still be inactive while the animation or the
    // flight runs.
    M::OM()->orderPoints.push_back(&variant);
    M::EM()->OnOrderTargetSpawned(this, &variant);
}

// It stays inactive until it is revealed.
OrderTarget& OrderTargetVariantSwitch::Build(const OrderTarget& model, OrderTargetSlot& slot) const {
    Object* const holder = Object::Create(Concat(model.object->name, "Holder"), slot.object);
    holder->Add<Movement>();
    Object* const copy = model.object->CopyInactive(holder);
    // Puts the copy exactly on its holder, wherever the template stood.
    copy->SetLocalPosition({});

    OrderTarget& variant = Needed(copy->Get<OrderTarget>());
    // The slot counts as occupied from here on, so no second variant is built into it before this
    // one appears.
    slot.Take(variant);
    variant.terminal = slot.terminal;
    variant.actionObjects = slot.actionObjects;
    AddServicePoint(variant, slot);
    if (const OrderTarget* own = object->Get<OrderTarget>()) {
        // Only items that are available in this level are handed on, so the place does not ask for
        // one that cannot be had.
        for (Item* item : own->cleaningItems)
            if (item && M::LM()->availableItems.contains(item->object->name)) variant.cleaningItems.push_back(item);
    }
    return variant;
}

// By the slot's animation, or else when the key has flown there.
void OrderTargetVariantSwitch::Reveal(OrderTarget& variant, OrderTargetSlot& slot, Vec3 from) {
    if (Animator* animator = slot.object->Get<Animator>()) {
        SpriteRenderer* const standIn = Needed(slot.object->Child(0)).Get<SpriteRenderer>();
        const SpriteRenderer* const picture = variant.object->Get<SpriteRenderer>();
        // The slot's first child shows the variant's picture during the animation, while the
        // variant itself is still inactive.
        if (standIn && picture) standIn->sprite = picture->sprite;
        // Does not open the place; that is left to the slot's OnSpawnAnimationEnd.
        return animator->SetTrigger("on_spawn_trigger");
    }
    FlyingCanvas* const canvas = M::UI()->flyingCanvas;
    if (!canvas) return OrderTargetSlot::Open(&variant);
    canvas->FlyItem({.type = FlyingCanvas::FlyingObjectType::Item,
                     .from = from,
                     .to = slot.object->Position(),
                     .sprite = variant.key->GetSceneSprite(),
                     .onArrival = [built = Ref<OrderTarget>(&variant)] { OrderTargetSlot::Open(built); }});
}
