#pragma once

#include <functional>
#include <vector>

#include "engine/queries/Collider.h"

// Finds the colliders that are active and enabled, as they stand now in the world: nearest the viewer first, and at
// one depth in order of creation.
class Queries {
public:
    static std::vector<Collider*> AtPoint(Vec2 point, LayerMask layers = {});
    static std::vector<Collider*> InCircle(Vec2 center, float radius, LayerMask layers = {});
    static std::vector<Collider*> Overlapping(const Shape& shape, LayerMask layers = {});

    // For the frame loop.
    static void SendNotices();

private:
    friend class Collider;

    static std::vector<Collider*> Find(LayerMask layers, const std::function<bool(const Shape&)>& matches);

    static inline std::vector<Ref<Collider>> _colliders;  // in order of creation
};
