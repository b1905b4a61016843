#include "meta/economy/ShopPopup.h"

#include "engine/data/Class.h"

template class Registered<ShopPopup>;

void ShopPopup::OpenMainShopCurrency() {
    Open();
    SetOnTop();
}
