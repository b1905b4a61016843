/*
 * Resizes the object to its preferred size along an axis whose flag is set, and leaves an unset
 * axis alone.
 */
#include "engine/widgets/layout/ContentFit.h"

#include "engine/data/Class.h"
#include "engine/widgets/layout/Layout.h"

template class Registered<ContentFit>;

void ContentFit::Describe(Class<ContentFit>& table) {
    table.Field<&ContentFit::width>();
    table.Field<&ContentFit::height>();
}

void ContentFit::Arrange(int axis) {
    if (axis == 0 ? width : height) Layout::Resize(*object, axis, Layout::WishOf(*object, axis).preferred);
}
