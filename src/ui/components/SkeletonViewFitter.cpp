/*
 * Takes the size of the rig's bounds once, on the first frame, and rescales the object by it on
 * every frame.
 */
#include "ui/components/SkeletonViewFitter.h"

#include "engine/data/Class.h"
#include "engine/skeletons/Skeleton.h"

template class Registered<SkeletonViewFitter>;

void SkeletonViewFitter::OnFirstFrame() {
    const auto* skeleton = object->Get<Skeleton>();
    if (skeleton && skeleton->GetRig()) _graphicSize = skeleton->GetRig()->bounds.Size();
}

void SkeletonViewFitter::OnFrame() {
    if (_graphicSize.x <= 0 || _graphicSize.y <= 0) return;
    // The smaller ratio keeps the whole figure inside: 200x400 in 100x100 gives min(0.5, 0.25) =
    // 0.25.
    const float scale = std::min(object->Size().x / _graphicSize.x, object->Size().y / _graphicSize.y);
    object->SetScale({scale, scale});
}
