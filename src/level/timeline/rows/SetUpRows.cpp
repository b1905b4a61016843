/*
 * Prepares actors and stations before the guests arrive. The two INIT rows get their actor through
 * CastOrNew, which reuses a member of the cast or copies and registers a new one, and then swap
 * its walker with Stage::Recast for an Operative, StoryCustomer or Follower. Operatives take a
 * free slot in the level manager's list, and story customers are noted in the timeline's
 * spawnedCustomers. INVENTORY needs an actor that is an operative already, so it has to act after
 * the row that made it one.
 */
#include "level/timeline/rows/SetUpRows.h"

#include "core/C.Lists.h"
#include "core/M.h"
#include "level/LevelManager.h"
#include "level/timeline/SpawnPoint.h"
#include "level/timeline/Timeline.h"
#include "level/timeline/rows/Stage.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "presentation/hud/HUD.h"
#include "presentation/hud/IngameMenu.h"
#include "ui/UIManager.h"
#include "world/actors/Actor.h"
#include "world/customers/Follower.h"
#include "world/customers/StoryCustomer.h"
#include "world/operatives/Operative.h"
#include "world/paths/FollowerTarget.h"
#include "world/paths/Node.h"
#include "world/places/CustomerTarget.h"
#include "world/stations/Stocker.h"

namespace {

// Whoever an earlier row has brought in, or else a new one.
Object* CastOrNew(const TimelineEvent& asker, Timeline& timeline, const std::string& name) {
    if (Object* const present = Stage::Spawned(name)) return present;
    Object* const made = Stage::CopyActorPrefab(asker, name);
    if (!made) return nullptr;
    Needed(made->Get<Actor>()).Init("", "");
    // From here on the name leads to this object, so later rows that ask for it get the same actor
    // and not a second copy.
    Stage::Register(timeline, name, *made);
    return made;
}

}  // namespace

void TimelineEventINITPC::Act() {
    const auto params = C::GetTimelineParams(row.Actor(), "actorName");
    const std::string& name = params.at("actorName");
    auto& operatives = M::LM()->operatives;
    // The first empty slot is taken. It is filled only further down, after the checks, so a row
    // that fails uses none up.
    const auto slot = std::ranges::find(operatives, nullptr, &Ref<Operative>::Get);
    if (slot == operatives.end())
        return Error("Could not spawn another operative, because all 4 opertaives are already spawned", name);

    // Marker and spawn point are checked before CastOrNew, so that a row failing here brings
    // nobody onto the stage.
    const std::string markerName = Concat(SpawnPoint::NAME_PREFIX, name);
    const Object* const marker = Stage::Find(markerName);
    if (!marker) return Error("Could not find " + markerName + "game object in the scene");
    const SpawnPoint* const spawnPoint = marker->Get<SpawnPoint>();
    if (!spawnPoint) return Error(markerName + "game object doesnt have a SpawnPoint component");

    Object* const actor = CastOrNew(*this, *_timeline, name);
    if (!actor) return;
    if (Operative* const already = actor->Get<Operative>()) {
        Error(actor->name + " already is an operative!");
        return already->Idle();
    }
    if (Object* const parent = Stage::Find("Operatives")) actor->SetParentKeepingWorld(parent);

    Operative* const operative = Stage::Recast<Operative>(*actor);
    // Recast has carried over the node of the former walker. An actor that stood on a node
    // therefore starts there, and one without a node starts at the spawn point.
    Node* const start = operative->Current() ? operative->Current() : spawnPoint->SpawnNode();
    *slot = operative;
    // The role is the index of the slot: with slots 0 and 1 taken, the actor gets role 2.
    operative->role = static_cast<OperativeRole>(slot - operatives.begin());
    operative->ignoreIdleAnimation = params.contains(C::IDLE_ANIMATION_IGNORE);
    operative->Init();
    operative->PlaceOn(start);
    operative->Idle();
}

void TimelineEventINITSC::Act() {
    const PathTarget* const place = C::FindListElementByName(M::LM()->pathTargets, row.Place());
    // A row without a place is allowed. An unknown name is reported, but the row goes on as if no
    // place had been given.
    if (!place && !row.places.empty()) Error("INIT_SC bad unknown place", row.Place());
    Object* const actor = BringTo(row.Actor(), place);
    if (!actor) return;
    if (actor->Get<StoryCustomer>()) return Error("Actor is a story customer already", row.Actor());

    auto* const character = Stage::Recast<StoryCustomer>(*actor);
    if (place) character->SetNodes(place->node, place->node);
    if (BubbleSpeaker* const speaker = actor->Get<BubbleSpeaker>()) speaker->Init();
    // Removed before it is added, so the actor is listed once and stands last.
    std::erase(_timeline->spawnedCustomers, actor);
    _timeline->spawnedCustomers.push_back(actor);

    const auto spots = place ? place->object->GetAll<FollowerTarget>() : std::vector<FollowerTarget*>();
    // The first actor is the customer and the rest are its companions: actors[1] gets spots[0],
    // and so on. With three actors and one spot, actors[2] falls back to the customer's own place.
    // Writing i + 1 on the left avoids an unsigned underflow when the row names no actor.
    for (size_t i = 0; i + 1 < row.actors.size(); ++i) {
        const PathTarget* const spot = i < spots.size() ? spots[i] : place;
        Object* const companion = BringTo(row.actors[i + 1], spot);
        // A companion that cannot be brought in is left out, and the others still follow.
        if (!companion) continue;
        C::CustomizeName(*companion, row.actors[i + 1]);
        auto* const follower = Stage::Recast<Follower>(*companion);
        if (spot) follower->SetNodes(spot->node, spot->node);
        character->followers.push_back(follower);
    }
    // Comes last, when the nodes and the followers are in place.
    character->Init();
}

// Somebody who is on the stage already is not moved.
Object* TimelineEventINITSC::BringTo(const std::string& name, const PathTarget* place) const {
    // Has to be asked before CastOrNew, which registers a new actor and would make everybody look
    // present.
    const bool isNew = !Stage::Spawned(name);
    Object* const actor = CastOrNew(*this, *_timeline, name);
    if (actor && actor->Get<Operative>()) {
        Error("INIT_SC Actor is an operative", name);
        return nullptr;
    }
    if (actor && isNew && place && place->node) actor->SetPosition(place->node->Position());
    return actor;
}

// The largest tray takes the room of the critter's picture.
TimelineEventINVENTORY::TimelineEventINVENTORY(Timeline& timeline, Row cells)
    : InstantEvent(timeline, std::move(cells)), _size(ParseInt(row.Arg()).value_or(0)) {
    // Parsed again because value_or(0) above makes an unreadable count look like a real 0.
    if (!ParseInt(row.Arg())) Error("INVENTORY unable to set this count", row.Arg());
    if (row.actors.empty()) Error("INVENTORY Actor cannot be empty");
    // This happens while the row is built, so the HUD is adapted before the row acts. If several
    // rows set a size, the last one built decides.
    const IngameMenu& menu = *M::UI()->gamePlayMenu;
    for (HUD* hud : {menu.hudHorizontal, menu.hudVertical})
        if (hud) hud->ToggleCritter(_size != LevelManager::INVENTORY_MAX_SIZE);
}

void TimelineEventINVENTORY::Act() {
    if (row.actors.empty()) return;
    // Searches the scene by object name and not the cast, so an operative that no row has spawned
    // can be named too.
    const Object* const actor = Stage::Find(row.Actor());
    if (!actor) return Error("INVENTORY Actor is not in the scene", row.Actor());
    Operative* const operative = actor->Get<Operative>();
    if (!operative) return Error("INVENTORY Actor doesn't have inventory", row.Actor());
    operative->SetInventorySize(_size);
}

TimelineEventSETUP::TimelineEventSETUP(Timeline& timeline, Row cells) : InstantEvent(timeline, std::move(cells)) {
    if (!ParseInt(row.Arg())) Error("STOCKER unsupported arg", row.Arg());
}

void TimelineEventSETUP::Act() {
    Stocker* const stocker = Stage::FindOfName<Stocker>(row.Actor());
    const auto amount = ParseInt(row.Arg());
    // An unreadable amount was reported by the constructor, so nothing more is said here.
    if (!stocker || !amount) return;
    // The sign decides between changing and setting. With 5 in stock, "+3" gives 8, "-3" gives 2
    // and "3" gives 3, so a row cannot set a negative stock outright.
    const bool isChange = row.Arg().starts_with('+') || row.Arg().starts_with('-');
    stocker->SetCounter(isChange ? stocker->Count() + *amount : *amount);
}
