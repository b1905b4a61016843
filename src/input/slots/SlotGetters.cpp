/*
 * Finds the slot of a map at which the player is: the one already current, or the one that shares
 * its object with the button or the marker of the profile's next level.
 */
#include "input/slots/SlotGetters.h"

#include <ranges>

#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "input/slots/SelectableMap.h"
#include "map/navbar/LevelButton.h"
#include "map/navbar/NavbarPopup.h"
#include "map/overview/LocationMarker.h"
#include "map/overview/MapManager.h"
#include "ui/UIManager.h"

SelectableSlot* CurrentSelectableSlotGetter::GetSlot(const SelectableMap& map) const { return map.currentSlot; }

SelectableSlot* CurrentLevelButtonSelectableSlotGetter::GetSlot(const SelectableMap& map) const {
    const LevelButton* const next = M::UI()->navbarPopup->GetLevelButton(M::PP()->GetNextLevel());
    SelectableSlot* firstUnlocked = nullptr;
    // Backwards, so that the last slot noted is the first in the list: with slots 1 and 3
    // unlocked, 3 is noted and then replaced by 1. The next level's own button ends the walk at
    // once.
    for (SelectableSlot* slot : map.slots | std::views::reverse) {
        const LevelButton* const button = slot ? slot->object->Get<LevelButton>() : nullptr;
        if (button && button == next) return slot;
        if (button && button->IsUnlocked()) firstUnlocked = slot;
    }
    return firstUnlocked;
}

SelectableSlot* CurrentLocationMarkerSelectableSlotGetter::GetSlot(const SelectableMap& map) const {
    MapManager* const places = M::UI()->mapManager;
    const LocationMarker* const next = places ? places->GetLocationByLevel(M::PP()->GetNextLevel()) : nullptr;
    const auto standsThere = [&](const SelectableSlot* slot) { return slot && slot->object == next->object; };
    // The marker is tested before the search, as standsThere reads its object without asking.
    const auto found = next ? std::ranges::find_if(map.slots, standsThere) : map.slots.end();
    return found != map.slots.end() ? found->Get() : nullptr;
}
