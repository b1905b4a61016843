#include "world/orders/Order.h"

#include "engine/scene/Object.h"
#include "world/items/Item.h"

std::string Order::ToString() const {
    std::string text = "ORDER:";
    for (const Ref<Item>& item : itemsLeft)
        if (item) text += " " + item->object->name;
    return text;
}
