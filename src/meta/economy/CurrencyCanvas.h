#pragma once

#include "engine/scene/Component.h"
#include "meta/economy/PurchaseManager.h"

// Shows the player's lives and currencies in the free-to-play edition.
class CurrencyCanvas : public Component {
public:
    void Show(bool showAddButton, bool showOnTop);
    void ShowSimple(const std::vector<PurchaseManager::PriceCurrency>& currencies);  // only these
    void Hide();
    void Refresh() {}
};
