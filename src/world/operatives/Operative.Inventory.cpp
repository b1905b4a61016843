/*
 * Keeps what lies on the tray, how much it holds, and which entries are flying or being thrown
 * away. The main operative owns the tray: adding, removing and counting go through `TrayOwner`,
 * while slot data and the marks set by slot number use the operative's own list. An expected item
 * moves from the ghosts to the tray as the same shared entry.
 */
#include "world/operatives/Operative.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/balance/BalanceManager.h"
#include "data/sheets/main/MasterValuesSheet.h"
#include "data/sheets/main/UpgradesSheet.h"
#include "engine/base/Log.h"
#include "level/LevelManager.h"
#include "presentation/feedback/FlyingObject.h"
#include "world/actors/Actor.h"
#include "world/items/ItemFlights.h"

namespace {

// Where the location sells more room on the tray, the shop decides its size and not the script.
std::optional<int> BoughtInventorySize() {
    const MainManager& game = *M::MM();
    if (!game.upgradesSheet || !game.upgradesSheet->UpgradeExists(Parameter::addInventorySlots, "", game.LevelID()))
        return {};
    // With a default of 4 and an upgrade worth 2, the size is 4 before the purchase and 6 after
    // it, whatever size the script asks for.
    const bool bought = M::BM()->UpgradeModifierExists(Parameter::addInventorySlots, "");
    return static_cast<int>(game.masterValuesSheet->GetValue("defaultInventorySize")) +
           (bought ? static_cast<int>(M::BM()->GetValue("addInventorySlots", "")) : 0);
}

}  // namespace

Operative& Operative::TrayOwner() {
    Operative* const main = role == OperativeRole::Main ? this : M::LM()->GetMainOperative();
    // Without a main operative, each one keeps a tray of its own.
    return main ? *main : *this;
}

const Operative& Operative::TrayOwner() const { return const_cast<Operative*>(this)->TrayOwner(); }

void Operative::WearTray(bool worn) const {
    const std::string tray = "tray";
    // The call only toggles, so it is made just when the state differs. Otherwise a second item
    // would take the tray off again.
    if (actor && worn != (std::ranges::count(actor->animationAttachments, tray) > 0))
        actor->ToggleAnimationAttachment(tray);
}

void Operative::SetInventorySize(int size) {
    inventorySize = BoughtInventorySize().value_or(size);
    if (inventorySize < 0 || inventorySize > LevelManager::INVENTORY_MAX_SIZE)
        DebugManager::LogTimelineError("INVENTORY bad inventory size", std::to_string(inventorySize));
    ItemFlights::ShowTray();
}

bool Operative::IsTrayFull() const {
    const Operative& owner = TrayOwner();
    // The size can shrink below what is already carried, and such a tray counts as full too.
    return owner.InventoryCount() >= owner.inventorySize;
}

int Operative::FindSlotUnderRemove() const {
    const auto& tray = TrayOwner()._inventory;
    const auto found = std::ranges::find(tray, true, &InventoryItem::isUnderRemove);
    return found == tray.end() ? -1 : static_cast<int>(found - tray.begin());
}

void Operative::AddInventoryItem(Item* item) {
    if (Operative& owner = TrayOwner(); &owner != this) {
        // Another operative's item goes on the main one's tray only while there is room; the
        // owner's own path below doesn't ask.
        if (!IsTrayFull()) owner.AddInventoryItem(item);
        return;
    }

    const Entry& expected = _currentEvent.ghostItem;
    // The entry itself is moved, not copied, so a reservation that `TryUseGhostItem` made on it
    // still holds. If the ghosts were cleared in the meantime, nothing is erased and a new entry
    // is made below.
    if (expected && expected->item == item && std::erase(_inventoryGhosts, expected) > 0) {
        _inventory.push_back(expected);
    } else {
        DebugManager::Log(Concat("Unexpected item in inventory: ", item->object->name));
        _inventory.push_back(std::make_shared<InventoryItem>());
        _inventory.back()->item = item;
    }
    WearTray(true);
    M::EM()->OnItemPicked(this, item);
}

void Operative::RemoveInventoryItem(const Item* item, int removePosition) {
    // The position isn't passed on, so the owner looks for the item itself.
    if (Operative& owner = TrayOwner(); &owner != this) return owner.RemoveInventoryItem(item);

    // A negative position means the first entry of this item.
    const int slot = removePosition < 0 ? GetItemIndexInInventory(item) : removePosition;
    if (slot < 0 || slot >= InventoryCount()) return;
    // A given position counts only while its entry is marked by `SetItemOnUnderRemove`. Slots move
    // up when an earlier one is erased, and the mark keeps an unmarked neighbour from being
    // removed instead.
    if (removePosition >= 0 && !_inventory[slot]->isUnderRemove) return;
    _inventory.erase(_inventory.begin() + slot);
    if (_inventory.empty()) WearTray(false);
}

int Operative::GetItemCount(const Item* item) const {
    return static_cast<int>(
        std::ranges::count_if(TrayOwner()._inventory, [&](const Entry& entry) { return entry->item == item; }));
}

int Operative::GetItemIndexInInventory(const Item* item) const {
    const auto& tray = TrayOwner()._inventory;
    const auto found = std::ranges::find_if(tray, [&](const Entry& entry) { return entry->item == item; });
    // Null is never found, and gives -1 like an item that isn't there.
    return item && found != tray.end() ? static_cast<int>(found - tray.begin()) : -1;
}

bool Operative::HasItemFromList(const Items& items) const {
    // Items that are only expected count as well.
    return std::ranges::any_of(items,
                               [&](const Item* item) { return HasInventoryItem(item) || HasInventoryGhostItem(item); });
}

Item* Operative::GetFirstInventoryItemNotInList(const Items& items) const {
    if (items.empty()) return nullptr;
    for (const Entry& entry : _inventory)
        if (!Holds(items, entry->item)) return entry->item;
    // If the tray holds nothing outside the list, the list's first item is the answer. For a list
    // of A and B, a tray with A and C gives C, while a tray with A and B gives A.
    return items.front();
}

int Operative::GetFirstIndexOfInventoryItemNotInList(const Items& items) const {
    // Gives -1 for an empty list, and also for an empty tray, where the list's first item isn't
    // found.
    return GetItemIndexInInventory(GetFirstInventoryItemNotInList(items));
}

ItemData Operative::GetItemData(int slot) const {
    if (slot < 0) return {};
    if (slot < InventoryCount()) {
        const InventoryItem& entry = *_inventory[slot];
        return {entry.item, entry.flyingItem != nullptr, entry.isUnderRemove, entry.timeLeftToRemove};
    }
    // Ghosts are numbered on from the tray. With two items carried and one expected, slot 2 shows
    // the ghost and slot 3 is empty.
    const size_t ghost = slot - InventoryCount();
    return {.item = ghost < _inventoryGhosts.size() ? _inventoryGhosts[ghost]->item.Get() : nullptr};
}

void Operative::SetItemOnUnderRemove(int slot) {
    // From here on, `RemoveInventoryItem` accepts this slot's position.
    if (slot >= 0 && slot < InventoryCount()) _inventory[slot]->isUnderRemove = true;
}

void Operative::SetItemRemovableTimeLeft(int slot, float seconds) {
    if (slot < 0 || slot >= InventoryCount()) return Log::Error("There is no item to throw away in slot ", slot);
    _inventory[slot]->timeLeftToRemove = seconds;
}

void Operative::SetFlyingItem(const Item* item, FlyingObject* flight) {
    const auto& tray = TrayOwner()._inventory;
    // New entries are put at the end, so the search from the back finds the latest of several
    // equal items.
    const auto last = std::find_if(tray.rbegin(), tray.rend(), [&](const Entry& entry) { return entry->item == item; });
    if (last != tray.rend()) (*last)->flyingItem = flight;
}

void Operative::ResetFlyingItem(const Item* item) {
    const auto flies = [&](const Entry& entry) { return entry->item == item && entry->flyingItem; };
    // Looks for the last one still in flight, so with two equal items each call ends one flight.
    const auto last = std::find_if(_inventory.rbegin(), _inventory.rend(), flies);
    if (last != _inventory.rend()) (*last)->flyingItem = nullptr;
}

void Operative::SetVirtualItem(Item* item) {
    virtualItem = item;
    if (item) DebugManager::Log(Concat("Virtual item set to: ", item->object->name));
}
