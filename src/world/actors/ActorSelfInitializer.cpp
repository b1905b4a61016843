/*
 * Runs Init on the actor of the same object, if there is one, on the first frame.
 */
#include "world/actors/ActorSelfInitializer.h"

#include "engine/data/Class.h"
#include "world/actors/Actor.h"

template class Registered<ActorSelfInitializer>;

void ActorSelfInitializer::OnFirstFrame() {
    if (Actor* actor = object->Get<Actor>()) actor->Init("", "");
}
