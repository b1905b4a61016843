/*
 * Moves a shot by its speed and the frame's time, and tells when its sprite is out of view.
 */
#include "minigames/kinds/aim/BulletShot.h"

#include "engine/base/Time.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Object.h"

template class Registered<BulletShot>;

void BulletShot::OnUpdate() {
    // Normalized, so that the object's scale does not change its speed.
    const Vec2 up = object->WorldMatrix().yAxis.Normalized();
    object->SetPosition(object->Position() + Vec3(up * (speed * Time::Delta()), 0));
}

bool BulletShot::HasLeftTheView() const { return !Needed(object->Get<SpriteRenderer>()).IsVisible(); }
