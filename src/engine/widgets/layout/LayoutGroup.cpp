/*
 * Takes the padding off the object's size, read after its content fit, and leaves the placing to
 * the derived layout's PlaceChildren.
 */
#include "engine/widgets/layout/LayoutGroup.h"

#include "engine/data/Class.h"

void LayoutGroup::Describe(Class<LayoutGroup>& table) {
    table.Field<&LayoutGroup::padding>();
    table.Field<&LayoutGroup::align>();
}

void LayoutGroup::Arrange(int axis) {
    PlaceChildren(axis, axis == 0 ? padding.left : padding.top, Layout::OwnSize(*object, axis) - padding.Total()[axis]);
}

float LayoutGroup::AlignedShare(int axis) const { return SharesOf(align)[axis]; }
