#pragma once

#include <optional>

#include "core/C.h"
#include "engine/data/Class.h"
#include "engine/scene/Object.h"

class Actor;
class PathTarget;
class PathWalker;
class Timeline;
class TimelineEvent;

// Where a script wants somebody to stand: at a path target, or on a cell of the story grid.
struct Mark {
    enum class Prefer { PathTarget, Cell };  // for a path target that is named like a cell

    static std::optional<Mark> Find(std::string_view place, Prefer prefer = Prefer::PathTarget);

    Vec3 Position() const;
    void Put(Actor& actor) const;   // at once, ending any walk
    void Seat(Actor& actor) const;  // on the target's seat, if it has one

    Ref<PathTarget> target;
    Vec3 cellPosition;
};

// What the rows of a script have in common: finding things, and keeping the list of the cast.
namespace Stage {

Object* Find(std::string_view name);  // none for the empty name

template <class T>
T* FindOfName(std::string_view name) {
    const Object* const object = Find(name);
    return object ? object->Get<T>() : nullptr;
}

std::string Param(const C::TimelineParams& params, std::string_view key);  // empty when it is not given

Object* Spawned(std::string_view name);
Actor* SpawnedActor(const TimelineEvent& asker, std::string_view name);  // none, with an error

bool IsActorPrefab(std::string_view name);
// "Odo_2" copies "Odo". None, with an error.
Object* CopyActorPrefab(const TimelineEvent& asker, std::string_view name);

void Register(Timeline& timeline, const std::string& name, Object& actor);
void Dismiss(Timeline* timeline, const std::string& name);  // from the cast; the object stays
void Despawn(Timeline* timeline, const std::string& name);

PathWalker* WalkerOf(const Object& actor);

// Gives the actor another kind of walker, which stands where the old one did.
PathWalker* Recast(Object& actor, const ClassInfo& kind);

template <class Walker>
Walker* Recast(Object& actor) {
    return static_cast<Walker*>(Recast(actor, ClassOf<Walker>()));
}

}  // namespace Stage
