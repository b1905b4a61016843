#pragma once

#include <limits>
#include <vector>

#include "engine/queries/Collider.h"

struct RayHit {
    Collider* collider = nullptr;
    Vec2 point;
    float distance = 0;  // 0 when the ray starts inside
};

// Finds the colliders that are active and enabled, as they stand now in the world: nearest the viewer first, and at
// one depth in order of creation.
class Queries {
public:
    static constexpr float ENDLESS = std::numeric_limits<float>::infinity();

    static std::vector<Collider*> AtPoint(Vec2 point, LayerMask layers = {});
    static std::vector<Collider*> InCircle(Vec2 center, float radius, LayerMask layers = {});
    static std::vector<Collider*> Overlapping(const Shape& shape, LayerMask layers = {});

    // In the order in which the ray meets them.
    static std::vector<RayHit> AlongRay(Vec2 origin, Vec2 direction, float length = ENDLESS, LayerMask layers = {});

    // For the frame loop.
    static void SendNotices();

private:
    friend class Collider;

    static std::vector<Collider*> Find(LayerMask layers, const std::function<bool(const Shape&)>& matches);

    static inline std::vector<Ref<Collider>> _colliders;  // in order of creation
};
