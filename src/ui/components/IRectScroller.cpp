/*
 * Judges whether an element is wholly visible inside the container, as the UI camera sees it; how
 * to scroll is left to derived classes.
 */
#include "ui/components/IRectScroller.h"

#include "core/C.h"
#include "core/M.h"
#include "engine/data/Class.h"
#include "presentation/camera/CameraManager.h"

void IRectScroller::Describe(Class<IRectScroller>& table) { table.Field<&IRectScroller::containerRect>(); }

bool IRectScroller::IfObjectFitsRect(const Object& element) const {
    return C::IsFullyVisibleFrom(element, *M::CM()->UICamera, containerRect);
}
