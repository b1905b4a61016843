#pragma once

#include "ui/Menu.h"

namespace Root {
class Text;
}

// Over the parlour: the diamonds, and the way back.
class CollectiblesMenu : public Menu {
public:
    void Init() override;
    SelectableObject* GetDefaultSelectableObject() const override;  // a price that can be paid, if there is one
    void UpdateCoinsCount();

    Ref<Root::Text> coinsCount;  // the diamonds that the player has

    static void Describe(Class<CollectiblesMenu>& table);
};
