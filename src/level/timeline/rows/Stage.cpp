/*
 * Turns the names in a script into places and objects, and keeps the cast. Mark resolves a place
 * to a path target or a grid cell and can put or seat an actor there. The cast is held twice, as a
 * map from name to object in the level manager and as a list of names in the timeline, and
 * Register and Dismiss keep the two in step. A new actor is copied from its prefab first and
 * registered afterwards, and Recast changes what kind of walker it is.
 */
#include "level/timeline/rows/Stage.h"

#include "core/C.Lists.h"
#include "core/M.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "level/LevelManager.h"
#include "level/timeline/Timeline.h"
#include "level/timeline/TimelineEvent.h"
#include "ui/Popup.h"
#include "world/actors/Actor.h"
#include "world/paths/Movement.h"
#include "world/paths/Node.h"
#include "world/paths/PathWalker.h"
#include "world/paths/StoryGrid.h"
#include "world/places/Chair.h"

std::optional<Mark> Mark::Find(std::string_view place, Prefer prefer) {
    PathTarget* const target = C::FindActiveListElementByName(M::LM()->pathTargets, place);
    // A target counts only if it has a node. If the name can also be read as a cell, prefer
    // decides; a target without a node gives way to the cell, and if there is none either, nothing
    // is found.
    const auto location = TimelineSheet::TryParseLocation(place);
    if (target && target->node && (prefer == Prefer::PathTarget || !location))
        return Mark{target, target->node->Position()};
    if (!location) return {};

    // As on the walkways, what stands higher up lies further back.
    const StoryGrid* const grid = Scenes::Find<StoryGrid>();
    const Vec3 point = grid ? grid->object->ToWorld(*location) : *location;
    // Depth is the world height plus the cell's own third number. Without a grid, the location (2,
    // 3, 1) becomes (2, 3, 4).
    return Mark{nullptr, {point.x, point.y, point.y + location->z}};
}

// Asks the node anew each time, and falls back to the position stored by Find once the target or
// its node is gone.
Vec3 Mark::Position() const { return target && target->node ? target->node->Position() : cellPosition; }

void Mark::Put(Actor& actor) const {
    // A walk still going on would carry the actor away from the mark again.
    if (Movement* const movement = actor.object->Get<Movement>()) movement->Stop();
    Node* const node = target ? target->node.Get() : nullptr;
    PathWalker* walker = Stage::WalkerOf(*actor.object);
    if (!walker && node) walker = actor.object->Add<PathWalker>();
    // On a grid cell node is null, which makes an existing walker forget the node it stood on. A
    // missing walker is added only when there is a node to give it.
    if (walker) walker->SetNodes(node, node);
    actor.object->SetPosition(Position());
}

void Mark::Seat(Actor& actor) const {
    if (target && target->seat) target->seat->Sit(actor);
}

namespace Stage {

// Popups stay active while they are hidden, and their parts may bear any name.
Object* Find(std::string_view name) {
    // Otherwise an empty name would match the first object without a name.
    if (name.empty()) return nullptr;
    return Scenes::FindFirst([&](Object& object) { return object.name == name && !object.FindAbove<Popup>(); });
}

std::string Param(const C::TimelineParams& params, std::string_view key) {
    const auto param = params.find(key);
    return param == params.end() ? "" : param->second;
}

Object* Spawned(std::string_view name) {
    const auto& cast = M::LM()->spawnedActors;
    const auto entry = cast.find(name);
    // Null both for a name that is not in the cast and for an entry whose reference is empty.
    return entry == cast.end() ? nullptr : entry->second.Get();
}

Actor* SpawnedActor(const TimelineEvent& asker, std::string_view name) {
    const Object* const object = Spawned(name);
    Actor* const actor = object ? object->Get<Actor>() : nullptr;
    if (!actor) asker.Error(object ? "Actor hasn't actor component" : "Actor is not in the scene", name);
    return actor;
}

bool IsActorPrefab(std::string_view name) { return M::LM()->actorPrefabs.contains(C::GetActorTemplateName(name)); }

Object* CopyActorPrefab(const TimelineEvent& asker, std::string_view name) {
    const std::string templateName = C::GetActorTemplateName(name);
    if (!IsActorPrefab(name)) {
        asker.Error("You are trying to use actor that has not been declared for this level.", templateName);
        return nullptr;
    }
    const Object& original = *M::LM()->actorPrefabs.at(templateName)->Root();
    // Checked on the prefab itself, so that a failure leaves no copy in the scene.
    if (!original.Get<Actor>()) {
        asker.Error("Actor is hasn't actor component", templateName);
        return nullptr;
    }
    Object* const copy = original.Copy();
    // The copy bears the full name, so "Odo" and "Odo_2" can be told apart although they share a
    // prefab.
    copy->name = name;
    return copy;
}

void Register(Timeline& timeline, const std::string& name, Object& actor) {
    timeline.spawnedActors.push_back(name);
    M::LM()->spawnedActors[name] = &actor;
}

void Dismiss(Timeline* timeline, const std::string& name) {
    M::LM()->spawnedActors.erase(name);
    // Without a timeline only the level manager's map is changed.
    if (timeline) std::erase(timeline->spawnedActors, name);
}

void Despawn(Timeline* timeline, const std::string& name) {
    // The object has to be fetched before Dismiss removes the entry that leads to it.
    if (Object* const actor = Spawned(name)) actor->Destroy();
    Dismiss(timeline, name);
}

PathWalker* WalkerOf(const Object& actor) { return C::GetEnabledComponent<PathWalker>(actor); }

PathWalker* Recast(Object& actor, const ClassInfo& kind) {
    Node* node = nullptr;
    if (PathWalker* const old = actor.Get<PathWalker>()) {
        // The node is read before the old walker is destroyed. An actor that had no walker starts
        // with no node.
        node = old->Current();
        old->Destroy();
    }
    if (Movement* const movement = actor.Get<Movement>()) movement->Stop();
    // The cast requires that kind is PathWalker or derived from it.
    auto* const walker = static_cast<PathWalker*>(actor.Add(kind));
    walker->SetNodes(node, node);
    return walker;
}

}  // namespace Stage
