#pragma once

#include "engine/scene/Component.h"

class Image;
class InventoryView;
class Item;

// A slot of the tray. A tap throws its item away after a short countdown, whose time is kept by the operative.
class ItemView : public Component {
public:
    void Init(InventoryView* strip, int slotNumber);
    void Refresh(Item* item, bool ghost, bool isUnderRemove);  // a ghost is yet to come
    void Clear();

    void RemoveInventoryItem();  // the tap
    void ForceRemoveItem();      // ends the countdown now
    bool InventoryIsRemovingItem() const { return _countdown.IsRunning(); }

    void DoPulse();  // an item has landed

    Item* CurrentItem() const { return _currentItem; }
    bool IsGhost() const { return _isGhost; }

    Ref<Image> icon, cancelMark;

    static void Describe(Class<ItemView>& table);

private:
    bool TutorialAllowsRemoval();
    Routine CountDown();

    Ref<InventoryView> _strip;
    int _slotNumber = 0;
    Ref<Item> _currentItem;
    bool _isGhost = false, _isUnderRemove = false;
    RoutineHandle _countdown;
};
