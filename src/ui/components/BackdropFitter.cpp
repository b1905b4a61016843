/*
 * Scales the object after each frame so that it covers its parent, both axes alike.
 */
#include "ui/components/BackdropFitter.h"

#include "engine/data/Class.h"
#include "engine/scene/Object.h"

template class Registered<BackdropFitter>;

void BackdropFitter::OnAfterFrame() {
    const Vec2 own = object->Size();
    if (!object->Parent() || own.x <= 0 || own.y <= 0) return;
    const Vec2 room = object->Parent()->Size();
    // The larger ratio leaves no gap: 1000x500 in 1500x600 gives max(1, 1.5, 1.2) = 1.5.
    const float scale = std::max({1.f, room.x / own.x, room.y / own.y});
    object->SetScale({scale, scale});
}
