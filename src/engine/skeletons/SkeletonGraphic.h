#pragma once

#include "engine/widgets/Graphic.h"

// Shows the `Skeleton` of its object as a widget, at the size it was drawn and with the rig's origin at the pivot.
class SkeletonGraphic : public Graphic {
public:
    float PreferredSize(int axis) override;  // that of the setup pose

protected:
    void Draw(Painter& painter, Color shade) override;
};
