#include "meta/shop/ShopPanel.h"

#include "engine/data/Class.h"
#include "engine/widgets/FadeGroup.h"

template class Registered<ShopPanel>;

void ShopPanel::Describe(Class<ShopPanel>& table) { table.Field("type", &ShopPanel::type); }

void ShopPanel::OnCreated() { object->Get<FadeGroup>()->Hide(); }

void ShopPanel::Show() {
    object->Get<FadeGroup>()->Show();
    _isOpen = true;
}

void ShopPanel::Hide() {
    object->Get<FadeGroup>()->Hide();
    _isOpen = false;
}
