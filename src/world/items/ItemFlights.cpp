/*
 * Sends item pictures across the screen's flying canvas and passes calls on to the tray's view.
 * `Sky` and `TrayView` look up the screen at each call and give null if a part of the way is
 * absent, which the functions below check before they use it.
 */
#include "world/items/ItemFlights.h"

#include "core/M.h"
#include "engine/graphics/SpriteRenderer.h"
#include "presentation/feedback/FlyingCanvas.h"
#include "presentation/hud/HUD.h"
#include "presentation/hud/IngameMenu.h"
#include "presentation/hud/InventoryView.h"
#include "ui/UIManager.h"
#include "world/items/Item.h"

namespace {

FlyingCanvas* Sky() { return M::UI() ? M::UI()->flyingCanvas.Get() : nullptr; }

InventoryView* TrayView() {
    const IngameMenu* const menu = M::UI() ? M::UI()->gamePlayMenu.Get() : nullptr;
    return menu && menu->currentHUD ? menu->currentHUD->inventory.Get() : nullptr;
}

// A station's origin is its foot.
Vec3 MiddleOf(const Object& thing) {
    const auto* const picture = thing.Get<SpriteRenderer>();
    if (!picture || !picture->sprite) return thing.Position();
    // The middle of the drawn picture, at the object's own depth. Without a picture, its position
    // has to do.
    const Vec2 middle = picture->Bounds().Center();
    return {middle.x, middle.y, thing.Position().z};
}

}  // namespace

void ItemFlights::Fly(Asset<Sprite> picture, const Object& from, const Object& to, std::function<void()> onArrival) {
    // Callers may rely on `onArrival` for the rules, so it runs even when there is nothing to
    // show.
    if (!Sky()) return onArrival();
    Sky()->FlyItem({.from = MiddleOf(from), .to = MiddleOf(to), .sprite = picture, .onArrival = std::move(onArrival)});
}

Ref<FlyingObject> ItemFlights::FlyToTray(const Item& item, const Object& from) {
    const InventoryView* const tray = TrayView();
    // The slot is asked for before the item is on the tray; without a free view there is no
    // flight.
    const Ref<ItemView> view = tray ? tray->GetSlotForItem() : nullptr;
    if (!Sky() || !view) return nullptr;
    // The view is checked again on landing, since it may be gone by then.
    const auto pulse = [view] {
        if (view) view->DoPulse();
    };
    return Sky()->FlyItem({.from = MiddleOf(from),
                           .to = view->object->Position(),
                           .sprite = item.GetInventorySprite(),
                           .onArrival = pulse,
                           .fade = FlyingObject::FadeType::FadeIn});
}

void ItemFlights::ShowTray() {
    if (InventoryView* tray = TrayView()) tray->Activate();
}

void ItemFlights::ForceRemoval() {
    if (ItemView* view = TrayView() ? TrayView()->GetItemViewIsRemovingItem() : nullptr) view->ForceRemoveItem();
}
