#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layer.h"

struct Shape;

// An area of an object that queries find. It follows the object's placement at once.
class Collider : public Component {
public:
    // Upright, in the world. Of a collider that is inactive or disabled: empty, at its centre.
    Rect Bounds() const;
    Vec2 ClosestPointOfBounds(Vec2 point) const { return Bounds().ClosestPoint(point); }
    bool Contains(Vec2 point) const;
    bool Overlaps(const Collider& other) const;

    // Raised after the frame's animators, for colliders of other objects. Switching either one off counts as leaving;
    // one that is destroyed leaves without a notice.
    Event<Collider*> entered, left;

    virtual Shape WorldShape() const = 0;

    Vec2 offset;
    LayerMask notices;  // the layers whose colliders it tells of

    static void Describe(Class<Collider>& table);

protected:
    void OnCreated() override;

private:
    friend class Queries;

    bool IsSolid() const;  // switched on, and with an area
    void SendNotices();

    std::vector<Ref<Collider>> _touching;
};

class BoxCollider : public Collider {
public:
    Shape WorldShape() const override;

    Vec2 size{1, 1};

    static void Describe(Class<BoxCollider>& table);
};

// Stays round under an uneven scale, by the larger of the two.
class CircleCollider : public Collider {
public:
    Shape WorldShape() const override;

    float radius = .5f;

    static void Describe(Class<CircleCollider>& table);
};
