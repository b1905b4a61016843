/*
 * Replaces those parts of a wish that have a value set, and passes the others through.
 * Layout::WishOf calls Amend after asking the content and then lifts the preferred size to the
 * least.
 */
#include "engine/widgets/layout/LayoutWish.h"

#include "engine/data/Class.h"

template class Registered<LayoutWish>;

void LayoutWish::Describe(Class<LayoutWish>& table) {
    table.Field<&LayoutWish::ignored>();
    table.Field<&LayoutWish::leastWidth>();
    table.Field<&LayoutWish::leastHeight>();
    table.Field<&LayoutWish::width>();
    table.Field<&LayoutWish::height>();
    table.Field<&LayoutWish::mostWidth>();
    table.Field<&LayoutWish::mostHeight>();
    table.Field<&LayoutWish::flexibleWidth>();
    table.Field<&LayoutWish::flexibleHeight>();
}

void LayoutWish::Amend(SizeWish& wish, int axis) const {
    wish.least = (axis == 0 ? leastWidth : leastHeight).value_or(wish.least);
    wish.preferred = (axis == 0 ? width : height).value_or(wish.preferred);
    wish.flexible = (axis == 0 ? flexibleWidth : flexibleHeight).value_or(wish.flexible);
    // Comes after the preferred size is replaced, so the cap holds for that too: width 300 with
    // mostWidth 200 prefers 200.
    if (const auto most = axis == 0 ? mostWidth : mostHeight) wish.preferred = std::min(wish.preferred, *most);
}
