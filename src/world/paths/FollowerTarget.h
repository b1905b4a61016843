#pragma once

#include "world/paths/PathTarget.h"

// Where one follower stands, on the object of the place that its group goes to.
class FollowerTarget : public PathTarget {
public:
    Color DebugMaterial() const override;
};
