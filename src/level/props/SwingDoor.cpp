/*
 * Sets the animator's "open" flag on every frame, by whether at least one of the level's actors is
 * near. It keeps no state of its own, so the flag falls on the first frame when nobody is left in
 * reach.
 */
#include "level/props/SwingDoor.h"

#include <algorithm>

#include "core/M.h"
#include "engine/animators/Animator.h"
#include "engine/data/Class.h"
#include "level/LevelManager.h"
#include "world/actors/Actor.h"

template class Registered<SwingDoor>;

void SwingDoor::Describe(Class<SwingDoor>& table) { table.Field<&SwingDoor::reach>(); }

void SwingDoor::OnFrame() {
    Animator* const animator = object->Get<Animator>();
    if (!animator || !M::LM()) return;

    const Vec2 threshold = object->Position().XY();
    const auto isNear = [&](const Ref<Actor>& actor) {
        // Empty references are skipped. The distance has to be below `reach`, so a reach of 0 does
        // not open the door even for an actor standing right on it.
        return actor && (actor->object->Position().XY() - threshold).Length() < reach;
    };
    animator->SetFlag("open", std::ranges::any_of(M::LM()->GetActors(), isNear));
}
