/*
 * Works out sizes and positions one axis at a time. Apply lets each enabled widget arrange itself;
 * groups and fits then come back to the helpers here, to learn what an object wants, whom to
 * place, and to write the result. Nothing is kept between calls: the outcome lives in the objects'
 * own sizes and positions.
 */
#include "engine/widgets/layout/Layout.h"

#include "engine/widgets/Graphic.h"
#include "engine/widgets/layout/ContentFit.h"
#include "engine/widgets/layout/LayoutGroup.h"
#include "engine/widgets/layout/LayoutWish.h"

namespace {

constexpr float TOLERANCE = .001f;  // rounding must not count as a move, frame after frame

template <class T>
T* Enabled(const Object& object) {
    T* const component = object.Get<T>();
    return component && component->IsEnabled() ? component : nullptr;
}

SizeWish NaturalWish(Object& object, int axis) {
    if (auto* group = Enabled<LayoutGroup>(object)) return group->Wish(axis);
    auto* const graphic = Enabled<Graphic>(object);
    return {.preferred = graphic ? graphic->PreferredSize(axis) : 0};
}

}  // namespace

void Layout::Apply(Object& object) {
    const auto widgets = object.FindAllBelow<Widget>();
    for (const int axis : {0, 1})
        for (Widget* widget : widgets)
            if (widget->IsEnabled()) widget->Arrange(axis);
}

SizeWish Layout::WishOf(Object& object, int axis) {
    SizeWish wish = NaturalWish(object, axis);
    if (const auto* own = Enabled<LayoutWish>(object)) own->Amend(wish, axis);
    // The least wins over a smaller cap: least 80 with a most of 50 ends up preferring 80.
    wish.preferred = std::max(wish.preferred, wish.least);
    return wish;
}

std::vector<Object*> Layout::ChildrenOf(const Object& parent) {
    std::vector<Object*> children = parent.Children();
    std::erase_if(children, [](const Object* child) {
        if (!child->IsActiveSelf()) return true;
        const auto* const wish = Enabled<LayoutWish>(*child);
        return wish && wish->ignored;
    });
    return children;
}

float Layout::OwnSize(Object& object, int axis) {
    // Fits the child now, since its own turn in Apply may come later and the caller would place it
    // by an outdated size.
    if (auto* fit = Enabled<ContentFit>(object)) fit->Arrange(axis);
    return object.Size()[axis];
}

void Layout::Resize(Object& object, int axis, float size) {
    if (std::abs(object.Size()[axis] - size) < TOLERANCE) return;
    axis == 0 ? object.SetWidth(size) : object.SetHeight(size);
}

void Layout::Place(Object& child, int axis, float start, float size) {
    Resize(child, axis, size);
    const Rect room = child.Parent()->LocalRect();
    // Local y points up while `start` counts down from the top: with the top at 100, start 10 and
    // size 30, the low edge is 60, and a pivot of .5 goes to 75.
    const float lowEdge = axis == 0 ? room.min.x + start : room.max.y - start - size;
    Vec2 shift;
    shift[axis] = lowEdge + size * child.Pivot()[axis] - child.LocalPosition().XY()[axis];
    if (std::abs(shift[axis]) >= TOLERANCE) child.SetAnchoredPosition(child.AnchoredPosition() + shift);
}
