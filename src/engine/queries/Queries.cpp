#include "engine/queries/Queries.h"

#include "engine/queries/Shape.h"
#include "engine/scene/Object.h"

std::vector<Collider*> Queries::AtPoint(Vec2 point, LayerMask layers) { return InCircle(point, 0, layers); }

std::vector<Collider*> Queries::InCircle(Vec2 center, float radius, LayerMask layers) {
    return Overlapping(Shape::Circle(center, radius), layers);
}

std::vector<Collider*> Queries::Overlapping(const Shape& shape, LayerMask layers) {
    return Find(layers, [&](const Shape& candidate) { return candidate.Overlaps(shape); });
}

void Queries::SendNotices() {
    std::erase(_colliders, nullptr);
    for (size_t i = 0, count = _colliders.size(); i < count; ++i)
        if (Collider* collider = _colliders[i]) collider->SendNotices();
}

std::vector<Collider*> Queries::Find(LayerMask layers, const std::function<bool(const Shape&)>& matches) {
    std::vector<Collider*> found;
    for (Collider* collider : _colliders) {
        if (collider && layers.Has(collider->object->layer) && collider->IsSolid() && matches(collider->WorldShape()))
            found.push_back(collider);
    }
    std::ranges::stable_sort(found, {}, [](const Collider* collider) { return collider->object->Position().z; });
    return found;
}
