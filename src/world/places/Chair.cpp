/*
 * Registers the seat, lists its fields and puts an actor on it.
 */
#include "world/places/Chair.h"

#include "engine/data/Class.h"
#include "engine/graphics/SpriteRenderer.h"
#include "world/actors/Actor.h"

template class Registered<Chair>;

namespace {

// A smaller z is nearer to the viewer, so the sitter covers the chair.
constexpr Vec3 IN_FRONT_OF_CHAIR{0, 0, -.05f};

}  // namespace

void Chair::Describe(Class<Chair>& table) {
    table.Field<&Chair::direction>();
    table.Field<&Chair::ownDepth>();
    table.Field<&Chair::dishRenderer>();
}

void Chair::Sit(Actor& actor) const {
    actor.object->SetPosition(object->Position() + IN_FRONT_OF_CHAIR);
    // The legs get the chair's own position, without the offset.
    actor.EnableSitLegs(object->Position());
}
