/*
 * Registers ShopPanel; its methods are defined inline in the header.
 */
#include "meta/shop/ShopPanel.h"

#include "engine/data/Class.h"

template class Registered<ShopPanel>;
