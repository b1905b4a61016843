#include "level/timeline/rows/CastRows.h"

#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "level/timeline/Timeline.h"
#include "world/actors/Actor.h"
#include "world/paths/Movement.h"

// An actor without a place of its own stands with the one before it.
TimelineEventSPAWN::TimelineEventSPAWN(Timeline& timeline, Row cells, size_t actorIndex)
    : InstantEvent(timeline, std::move(cells)), _actor(row.Actor(actorIndex)), _initAnimation(row.Arg(actorIndex)) {
    const std::string& place = row.Place(std::min(actorIndex, row.places.size() - 1));
    _mark = Mark::Find(place, Mark::Prefer::Cell);
    if (!_mark) Error("SPAWN set valid place", place);
}

void TimelineEventSPAWN::Act() {
    if (!_mark) return;
    if (_actor.empty()) return Error("Actor name for SPAWN event cannot be empty");
    if (Stage::Spawned(_actor)) return Error("Actor is already spawned", _actor);

    Object* const present = Stage::Find(_actor);
    if (!present && !Stage::IsActorPrefab(_actor))
        return Error("You try to spawn actor that had not been declared for this level",
                     C::GetActorTemplateName(_actor));
    Object* const object = present ? present : Stage::CopyActorPrefab(*this, _actor);
    if (!object) return;
    Stage::Register(*_timeline, _actor, *object);
    Actor* const actor = object->Get<Actor>();
    if (!actor) return Error("Object has been found in the scene but does not have an ACTOR component: ", _actor);
    if (!present) _mark->Put(*actor);
    actor->Init(_initAnimation, "");
    _mark->Seat(*actor);
}

TimelineEventTELEPORT::TimelineEventTELEPORT(Timeline& timeline, Row cells)
    : InstantEvent(timeline, std::move(cells)), _mark(Mark::Find(row.Place())) {
    if (!_mark) Error("TELEPORT bad unknown place", row.Place());
    if (row.actors.empty()) Error("Actor name for TELEPORT cannot be empty");
}

void TimelineEventTELEPORT::Act() {
    Actor* const actor = _mark && !row.actors.empty() ? Stage::SpawnedActor(*this, row.Actor()) : nullptr;
    if (!actor) return;
    _mark->Put(*actor);
    if (row.args.empty()) {
        actor->ClearAnimation();
    } else {
        actor->PlaySequence({row.LastArg()}, true);
    }
    _mark->Seat(*actor);
}

void TimelineEventDESPAWN::Play() {
    TimelineEvent::Play();
    Finish();
    if (TakeActor()) WalkOn();
}

void TimelineEventDESPAWN::Skip() {
    TimelineEvent::Skip();
    if (TakeActor()) DespawnActor();
}

// It leaves the cast at once, and under another name, so that no later row takes over somebody who is about to vanish.
bool TimelineEventDESPAWN::TakeActor() {
    Object* const object = Stage::Spawned(row.Actor());
    _actor = object ? object->Get<Actor>() : nullptr;
    if (_actor) {
        object->name = "ToDespawn";
        Stage::Dismiss(_timeline, row.Actor());
    } else {
        Error(object ? "Could not find actor: " : "Trying to despawn actor that has not been spawned.", row.Actor());
    }
    return _actor;
}

void TimelineEventDESPAWN::DespawnActor() {
    if (_actor) _actor->object->Destroy();
}

void CarryEvent::Act() {
    const auto find = [](const std::string& name) {
        Object* const object = Stage::Find(name);
        if (!object) DebugManager::PromptWarning("Could not find Game Object: " + name);
        return object;
    };
    const Object* const master = find(row.Actor());
    if (!master) return;
    Movement* const movement = master->Get<Movement>();
    if (!movement) return DebugManager::PromptWarning("Could not find Movement Component in: " + row.Actor());
    for (const std::string& name : row.args)
        if (Object* const slave = find(name)) Change(*movement, *slave);
}

void TimelineEventATTACH::Change(Movement& master, Object& slave) const { Movement::Attach(master, slave); }

void TimelineEventDETACH::Change(Movement& master, Object& slave) const {
    std::erase(master.attachedTransforms, &slave);
    if (Movement* const own = slave.Get<Movement>()) Movement::Detach(*own);
}
