/*
 * Lines children up along one axis and gives them the full room across it. Wish and PlaceChildren
 * both start from WishesOf and Total, so what the layout asks of its parent matches what it later
 * hands out. PlaceInCell then decides how much of its cell a child fills.
 */
#include "engine/widgets/layout/LineLayout.h"

#include "engine/data/Class.h"

template class Registered<HorizontalLayout>;
template class Registered<VerticalLayout>;

void LineLayout::Describe(Class<LineLayout>& table) {
    table.Base<LayoutGroup>();
    table.Field<&LineLayout::spacing>();
    table.Field<&LineLayout::controlWidth>();
    table.Field<&LineLayout::controlHeight>();
    table.Field<&LineLayout::stretchWidth>();
    table.Field<&LineLayout::stretchHeight>();
}

SizeWish LineLayout::Wish(int axis) {
    const SizeWish total = Total(WishesOf(Layout::ChildrenOf(*object), axis), axis);
    return {total.least + padding.Total()[axis], total.preferred + padding.Total()[axis], total.flexible};
}

// Everyone gets the least first, then all grow evenly towards the preferred, and the flexible share the rest.
void LineLayout::PlaceChildren(int axis, float start, float room) {
    const auto children = Layout::ChildrenOf(*object);
    const auto wishes = WishesOf(children, axis);
    if (axis != _lineAxis) {
        for (size_t i = 0; i < children.size(); ++i) PlaceInCell(*children[i], axis, start, room, wishes[i]);
        return;
    }
    const SizeWish total = Total(wishes, axis);
    // With leasts of 50 and 50, preferred sizes of 100 and 200 and spacing 10, the totals are 110
    // and 310. A room of 210 gives growth .5, so the cells are 75 and 125.
    const float growth = InverseLerp(total.least, total.preferred, room);
    const float spare = room - Lerp(total.least, total.preferred, growth);
    // A spare 60 between flexible shares of 1 and 2 is split into 20 and 40.
    const float share = spare > 0 && total.flexible > 0 ? spare / total.flexible : 0;
    // If no one takes the spare room, the line moves as a whole by the alignment.
    if (share == 0) start += spare * AlignedShare(axis);
    for (size_t i = 0; i < children.size(); ++i) {
        const float cell = Lerp(wishes[i].least, wishes[i].preferred, growth) + wishes[i].flexible * share;
        PlaceInCell(*children[i], axis, start, cell, wishes[i]);
        start += cell + spacing;
    }
}

std::vector<SizeWish> LineLayout::WishesOf(const std::vector<Object*>& children, int axis) const {
    std::vector<SizeWish> wishes(children.size());
    for (size_t i = 0; i < children.size(); ++i) {
        if (Controls(axis)) {
            wishes[i] = Layout::WishOf(*children[i], axis);
        } else {
            // Equal least and preferred sizes keep a child that is not controlled from being
            // shrunk or grown; stretching widens only its cell.
            wishes[i].least = wishes[i].preferred = Layout::OwnSize(*children[i], axis);
        }
        if (axis == 0 ? stretchWidth : stretchHeight) wishes[i].flexible = std::max(wishes[i].flexible, 1.f);
    }
    return wishes;
}

SizeWish LineLayout::Total(const std::vector<SizeWish>& wishes, int axis) const {
    const bool along = axis == _lineAxis;
    const auto add = [along](float a, float b) { return along ? a + b : std::max(a, b); };
    // The check for empty matters: size() is unsigned, and 0 - 1 would wrap to a huge number.
    const float gaps = along && !wishes.empty() ? spacing * (wishes.size() - 1) : 0;
    SizeWish total{gaps, gaps, 0};
    for (const SizeWish& wish : wishes)
        total = {add(total.least, wish.least), add(total.preferred, wish.preferred),
                 add(total.flexible, wish.flexible)};
    return total;
}

void LineLayout::PlaceInCell(Object& child, int axis, float start, float cell, const SizeWish& wish) const {
    // Only a controlled, flexible child fills a larger cell. Another one that prefers 60 in a cell
    // of 100 stays at 60, and an aligned share of .5 puts it 20 in. The least size holds even if
    // it sticks out of the cell.
    const float most = Controls(axis) && wish.flexible > 0 ? cell : std::min(cell, wish.preferred);
    const float size = std::max(wish.least, most);
    Layout::Place(child, axis, start + (cell - size) * AlignedShare(axis), size);
}
