#include "meta/collectibles/CollectiblesMenu.h"

#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"
#include "engine/scene/Scenes.h"
#include "input/SelectableObject.h"
#include "meta/collectibles/Collectible.h"
#include "meta/collectibles/CollectibleRoot.h"
#include "ui/widgets/Text.h"

template class Registered<CollectiblesMenu>;

void CollectiblesMenu::Describe(Class<CollectiblesMenu>& table) {
    table.Base<Menu>();
    table.Field<&CollectiblesMenu::coinsCount>();
}

void CollectiblesMenu::Init() {
    Menu::Init();
    UpdateCoinsCount();
}

SelectableObject* CollectiblesMenu::GetDefaultSelectableObject() const {
    const CollectibleRoot* const room = Scenes::Find<CollectibleRoot>();
    for (const Collectible* keepsake : room ? room->Collectibles() : std::vector<Collectible*>())
        if (auto* const sign = keepsake->object->FindBelow<SelectableObject>(); sign && keepsake->CanBePurchased())
            return sign;
    return Menu::GetDefaultSelectableObject();
}

void CollectiblesMenu::UpdateCoinsCount() {
    if (coinsCount) coinsCount->SetText(ToText(M::PP()->GetPremiumCurrency()));
}
