#pragma once

#include <optional>

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Sprite;

// A thing that is tossed. Its object has a sprite renderer, by whose picture it is told from others, and a collider.
class BulletShot : public Component {
public:
    const Asset<Sprite>& Picture() const;
    void OnUpdate();  // one frame of its flight
    bool HasLeftTheView() const;
    bool WasLastShot() const { return currentShotCount && *currentShotCount <= 1; }

    float speed = 0;                      // units a second, along its own up axis
    std::optional<int> currentShotCount;  // how many were left when it was sent, itself included; none: no limit
};
