#include "meta/collectibles/CollectiblesMenu.h"

#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"
#include "ui/widgets/Text.h"

template class Registered<CollectiblesMenu>;

void CollectiblesMenu::Describe(Class<CollectiblesMenu>& table) {
    table.Base<Menu>();
    table.Field("coinsCount", &CollectiblesMenu::coinsCount);
}

void CollectiblesMenu::Init() {
    Menu::Init();
    UpdateCoinsCount();
}

void CollectiblesMenu::UpdateCoinsCount() {
    if (coinsCount) coinsCount->SetText(ToText(M::PP()->GetPremiumCurrency()));
}
