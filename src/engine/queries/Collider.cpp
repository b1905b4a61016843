#include "engine/queries/Collider.h"

#include "engine/data/Class.h"
#include "engine/queries/Queries.h"
#include "engine/queries/Shape.h"

template class Registered<Collider>;
template class Registered<BoxCollider>;
template class Registered<CircleCollider>;

void Collider::Describe(Class<Collider>& table) {
    table.Field<&Collider::offset>();
    table.Field<&Collider::notices>();
}

void BoxCollider::Describe(Class<BoxCollider>& table) {
    table.Base<Collider>();
    table.Field<&BoxCollider::size>();
}

void CircleCollider::Describe(Class<CircleCollider>& table) {
    table.Base<Collider>();
    table.Field<&CircleCollider::radius>();
}

// Asked of the flags, since an object's other components may query before this one has had its enabled call.
bool Collider::IsSolid() const { return IsEnabled() && object->IsActiveInHierarchy() && !WorldShape().IsEmpty(); }

Rect Collider::Bounds() const { return IsSolid() ? WorldShape().Bounds() : Rect::Around(WorldShape().center, {}); }
bool Collider::Contains(Vec2 point) const { return IsSolid() && WorldShape().Overlaps(Shape::Circle(point, 0)); }

bool Collider::Overlaps(const Collider& other) const {
    return IsSolid() && other.IsSolid() && WorldShape().Overlaps(other.WorldShape());
}

void Collider::OnCreated() { Queries::_colliders.push_back(this); }

void Collider::SendNotices() {
    if (!entered.HasSubscribers() && !left.HasSubscribers()) return _touching.clear();
    std::vector<Ref<Collider>> now;
    if (IsSolid()) {
        for (Collider* other : Queries::Overlapping(WorldShape(), notices))
            if (other->object != object) now.push_back(other);
    }
    const auto before = std::exchange(_touching, now);
    const auto tell = [this](const Event<Collider*>& event, const auto& these, const auto& butThose) {
        for (Collider* other : these) {
            const bool isNews = other && std::ranges::count(butThose, other, &Ref<Collider>::Get) == 0;
            if (isNews && !IsDestroyed()) Guard([&] { event.Raise(other); });
        }
    };
    tell(left, before, now);
    tell(entered, now, before);
}

Shape BoxCollider::WorldShape() const {
    const Affine& world = object->WorldMatrix();
    return {world * offset, world.xAxis * (size.x / 2), world.yAxis * (size.y / 2)};
}

Shape CircleCollider::WorldShape() const {
    const Affine& world = object->WorldMatrix();
    return Shape::Circle(world * offset, radius * std::max(world.xAxis.Length(), world.yAxis.Length()));
}
