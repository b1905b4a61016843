#pragma once

#include <span>
#include <vector>

#include "engine/scene/Component.h"
#include "presentation/hud/ItemView.h"
#include "world/operatives/OperativeRole.h"

class Operative;

// The tray: it mirrors every frame what an operative carries, and what it is about to.
class InventoryView : public Component {
public:
    void Init();      // empty, until the level's operative has an inventory
    void Activate();  // for that operative's present size
    void Refresh();

    ItemView* GetSlotForItem() const;  // that the next item on the tray will take; none on a full tray
    ItemView* GetItemViewIsRemovingItem();

    Ref<Operative> operative;

    OperativeRole operativeRole = OperativeRole::Main;  // whose tray it is
    std::vector<Ref<ItemView>> itemViews;
    Ref<Object> critterParent;  // takes the place after the last slot in use

    static void Describe(Class<InventoryView>& table);

protected:
    void OnFrame() override;

private:
    std::span<const Ref<ItemView>> SlotsInUse() const;
    bool ShowsCritter() const;
};
