#include "engine/widgets/layout/LayoutWish.h"

#include "engine/data/Class.h"

template class Registered<LayoutWish>;

void LayoutWish::Describe(Class<LayoutWish>& table) {
    table.Field("ignored", &LayoutWish::ignored);
    table.Field("leastWidth", &LayoutWish::leastWidth);
    table.Field("leastHeight", &LayoutWish::leastHeight);
    table.Field("width", &LayoutWish::width);
    table.Field("height", &LayoutWish::height);
    table.Field("mostWidth", &LayoutWish::mostWidth);
    table.Field("mostHeight", &LayoutWish::mostHeight);
    table.Field("flexibleWidth", &LayoutWish::flexibleWidth);
    table.Field("flexibleHeight", &LayoutWish::flexibleHeight);
}

void LayoutWish::Amend(SizeWish& wish, int axis) const {
    wish.least = (axis == 0 ? leastWidth : leastHeight).value_or(wish.least);
    wish.preferred = (axis == 0 ? width : height).value_or(wish.preferred);
    wish.flexible = (axis == 0 ? flexibleWidth : flexibleHeight).value_or(wish.flexible);
    if (const auto most = axis == 0 ? mostWidth : mostHeight) wish.preferred = std::min(wish.preferred, *most);
}
