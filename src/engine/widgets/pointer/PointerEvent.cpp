#include "engine/widgets/pointer/PointerEvent.h"

#include "engine/widgets/Canvas.h"

Vec2 PointerEvent::LocalIn(const Object& rectangle) const { return Canvas::ScreenToLocal(rectangle, position); }
Vec2 PointerEvent::LocalPressIn(const Object& rectangle) const {
    return Canvas::ScreenToLocal(rectangle, pressPosition);
}
