#include "presentation/hud/ItemView.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "engine/widgets/Image.h"
#include "input/InputManager.h"
#include "input/SelectableObject.h"
#include "level/timeline/TimelineEvent.h"
#include "presentation/feedback/VFXManager.h"
#include "presentation/hud/InventoryView.h"
#include "ui/UIManager.h"
#include "ui/skins/SkinableManager.h"
#include "world/items/Item.h"
#include "world/operatives/Operative.h"

template class Registered<ItemView>;

namespace {

constexpr float REMOVAL_SECONDS = .75f;
constexpr float LANDING_PULSE_SECONDS = .75f;
constexpr float GHOST_ALPHA = .5f;

}  // namespace

void ItemView::Describe(Class<ItemView>& table) {
    table.Field<&ItemView::icon>();
    table.Field<&ItemView::cancelMark>();
    table.Operation("RemoveInventoryItem", &ItemView::RemoveInventoryItem);
}

void ItemView::Init(InventoryView* strip, int slotNumber) {
    _strip = strip;
    _slotNumber = slotNumber;
}

void ItemView::Refresh(Item* item, bool ghost, bool isUnderRemove) {
    if (!item) icon->sprite = M::UI()->skinableManager->transparentSprite;
    if (item && item != _currentItem) icon->sprite = item->GetInventorySprite();
    _currentItem = item;
    _isGhost = ghost;
    _isUnderRemove = isUnderRemove;

    icon->SetEnabled(item && icon->sprite);
    icon->color.a = ghost ? GHOST_ALPHA : 1;
    cancelMark->SetEnabled(item && isUnderRemove && !ghost);
    if (auto* selectable = object->Get<SelectableObject>()) selectable->SetEnabled(item);

    if (!isUnderRemove) return _countdown.Stop();
    if (!InventoryIsRemovingItem() && IsActiveAndEnabled()) _countdown = StartRoutine(CountDown());
}

void ItemView::Clear() { Refresh(nullptr, false, false); }

void ItemView::RemoveInventoryItem() {
    _strip->Refresh();  // it may have been served in this frame
    if (!_currentItem || _isGhost || _isUnderRemove || !TutorialAllowsRemoval()) return;
    _strip->operative->SetItemOnUnderRemove(_slotNumber);
    _strip->operative->SetItemRemovableTimeLeft(_slotNumber, REMOVAL_SECONDS);
    _strip->Refresh();
    Tweens::PunchScale(cancelMark->object, {1.5f, 1.5f}, {.seconds = REMOVAL_SECONDS});
}

// A tutorial that points at this slot has its step done by the tap.
bool ItemView::TutorialAllowsRemoval() {
    InputManager& input = *M::IN();
    const TutorialBlocker blocker = input.GetTutorialBlocker();
    if (blocker.object == object) {
        input.SetTutorialBlocker(nullptr, nullptr);
        if (blocker.event) blocker.event->Finish();
        return true;
    }
    if (!input.TutorialBlockActive()) return true;
    M::EM()->OnDeleteItemAttempt();
    return false;
}

// Entries move up when one before them goes, so it counts for whichever lies here now.
Routine ItemView::CountDown() {
    while (true) {
        co_await NextFrame();
        if (!_strip->operative) co_return;
        const ItemData entry = _strip->operative->GetItemData(_slotNumber);
        if (!entry.isUnderRemove) co_return;
        const float secondsLeft = entry.timeLeftToRemove - Time::Delta();
        _strip->operative->SetItemRemovableTimeLeft(_slotNumber, secondsLeft);
        if (secondsLeft <= 0) ForceRemoveItem();
    }
}

void ItemView::ForceRemoveItem() {
    const ItemData entry = _strip->operative->GetItemData(_slotNumber);
    if (!entry.isUnderRemove) return;
    _strip->operative->RemoveInventoryItem(entry.item, _slotNumber);
    _strip->Refresh();
    M::EM()->OnItemWasted(entry.item);
}

void ItemView::DoPulse() { M::VFX()->DoPulse(object, LANDING_PULSE_SECONDS); }
