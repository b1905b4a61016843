#include "presentation/hud/InventoryView.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/layout/Layout.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "world/operatives/Operative.h"

template class Registered<InventoryView>;

namespace {

constexpr float SLOT_POP_SECONDS = .3f, SLOT_POP_LAG = .06f;

// The places of the tray spring up one after the other.
void PopUpSlot(Object& slot, int position) {
    Tweens::Stop(&slot);
    slot.SetScale({});
    Tweens::Scale(
        &slot, {1, 1},
        {.seconds = SLOT_POP_SECONDS, .delay = position * SLOT_POP_LAG, .ease = Ease::OutBack, .realTime = true});
}

}  // namespace

void InventoryView::Describe(Class<InventoryView>& table) {
    table.Field<&InventoryView::operativeRole>();
    table.Field<&InventoryView::itemViews>();
    table.Field<&InventoryView::critterParent>();
}

void InventoryView::Init() {
    operative = nullptr;
    for (int slot = 0; const Ref<ItemView>& view : itemViews) {
        view->Init(this, slot++);
        view->Clear();
        view->object->SetActive(false);
    }
    critterParent->SetActive(false);
}

void InventoryView::Activate() {
    operative = M::LM()->GetOperativeByRole(operativeRole);
    const int size = static_cast<int>(SlotsInUse().size());
    for (int slot = 0; slot < std::ssize(itemViews); ++slot) itemViews[slot]->object->SetActive(slot < size);
    critterParent->SetActive(operative && ShowsCritter());
    Needed(object->Get<Image>()).SetEnabled(size > 0);
    Layout::Apply(*object);

    for (int slot = 0; slot < size; ++slot) PopUpSlot(*itemViews[slot]->object, slot);
    PopUpSlot(*critterParent, size);
    Refresh();
}

std::span<const Ref<ItemView>> InventoryView::SlotsInUse() const {
    const int size = operative ? operative->inventorySize : 0;
    return std::span(itemViews).first(std::clamp<int>(size, 0, itemViews.size()));
}

bool InventoryView::ShowsCritter() const {
    const MinigameTimeManagement* const gameplay = M::LM()->MainGameplay();
    return SlotsInUse().size() < itemViews.size() && M::MM()->gameplayType == GameplayType::Singleplayer && gameplay &&
           gameplay->HasCritter();
}

// An operative may be given its tray before the level knows its role.
void InventoryView::OnFrame() {
    if (operative != M::LM()->GetOperativeByRole(operativeRole)) Activate();
    Refresh();
}

void InventoryView::Refresh() {
    for (int slot = 0; const Ref<ItemView>& view : SlotsInUse()) {
        const ItemData entry = operative->GetItemData(slot++);
        view->Refresh(entry.item, entry.isGhost, entry.isUnderRemove);
    }
}

// What is only expected moves up.
ItemView* InventoryView::GetSlotForItem() const {
    const auto slots = SlotsInUse();
    const size_t taken = operative ? operative->InventoryCount() : 0;
    return taken < slots.size() ? slots[taken].Get() : nullptr;
}

ItemView* InventoryView::GetItemViewIsRemovingItem() {
    Refresh();
    const auto slots = SlotsInUse();
    const auto found = std::ranges::find_if(slots, &ItemView::InventoryIsRemovingItem);
    return found != slots.end() ? found->Get() : nullptr;
}
