#pragma once

#include "engine/scene/Component.h"

// Shows the player's lives and currencies in the free-to-play edition.
class CurrencyCanvas : public Component {
public:
    void Show(bool showAddButton, bool showOnTop);
    void Hide();
    void Refresh() {}
};
