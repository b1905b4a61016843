/*
 * Draws the object's skeleton as a widget, handing on the world matrix unscaled, so one pixel is
 * one unit.
 */
#include "engine/skeletons/SkeletonGraphic.h"

#include "engine/data/Class.h"
#include "engine/graphics/Painter.h"
#include "engine/skeletons/Skeleton.h"

template class Registered<SkeletonGraphic>;

float SkeletonGraphic::PreferredSize(int axis) {
    // Without a skeleton or a rig it asks for no room.
    const auto* skeleton = object->Get<Skeleton>();
    return skeleton && skeleton->GetRig() ? skeleton->GetRig()->bounds.Size()[axis] : 0;
}

void SkeletonGraphic::Draw(Painter& painter, Color shade) {
    if (const auto* skeleton = object->Get<Skeleton>())
        skeleton->Draw(painter, object->WorldMatrix(), {.color = shade});
}
