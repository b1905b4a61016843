#pragma once

#include <optional>

#include "core/ObjectPool.h"
#include "engine/scene/Component.h"

// What can be tossed. Its object has a sprite renderer and a collider.
class BulletShot : public Component {
public:
    void OnUpdate();  // one frame of its flight
    bool HasLeftTheView() const;
    bool WasLastShot() const { return currentShotCount && *currentShotCount <= 1; }

    float speed = 0;                      // units a second, along its own up axis
    std::optional<int> currentShotCount;  // how many were left when it was sent, itself included; none: no limit
};

using BulletShotPool = ObjectPool<BulletShot>;
