#include "level/timeline/rows/WorldRows.h"

#include "core/C.Lists.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/ConfigManager.h"
#include "core/config/MainConfig.h"
#include "data/sheets/level/CustomerSheet.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/props/Togglable.h"
#include "level/timeline/Timeline.h"
#include "level/timeline/rows/Stage.h"
#include "presentation/camera/CameraManager.h"
#include "world/actors/Actor.h"
#include "world/actors/ActorStateManager.h"
#include "world/actors/ClickableActor.h"
#include "world/paths/PathTarget.h"

namespace {

Actor* CastMember(const TimelineEvent& asker, const std::string& name, std::string_view complaint) {
    const Object* const object = Stage::Spawned(name);
    Actor* const actor = object ? object->Get<Actor>() : nullptr;
    if (!actor) asker.Error(complaint, name);
    return actor;
}

PathTarget* StopNamed(std::string_view name) { return C::FindActiveListElementByName(M::LM()->pathTargets, name); }

}  // namespace

void TimelineEventSTATE::Act() {
    const CustomerSheet* const guests = M::MM()->customerSheet.get();  // a cutscene has none
    for (const std::string& name : guests ? guests->GetAll(row.Actor()) : std::vector{row.Actor()})
        if (!name.empty()) M::ActorStateManager()->AddActorsAttachment(name, row.Arg());
    M::CM()->ApplyNewLocalConfig(false);
}

TimelineEventTOGGLE::TimelineEventTOGGLE(Timeline& timeline, Row cells) : InstantEvent(timeline, std::move(cells)) {
    if (row.actors.empty()) Error("TOGGLE event has to have actor");
}

// What is toggled may bring a camera configuration of its own.
void TimelineEventTOGGLE::Act() {
    if (row.actors.empty()) return;
    const Object* const spawned = row.args.empty() ? nullptr : Stage::Spawned(row.Actor());
    if (Actor* const actor = spawned ? spawned->Get<Actor>() : nullptr) {
        for (const std::string& attachment : row.args) actor->ToggleAnimationAttachment(attachment);
    } else {
        ToggleProp();
    }
    M::CM()->ApplyNewLocalConfig(false);
}

void TimelineEventTOGGLE::ToggleProp() {
    const auto& props = M::LM()->togglableObjects;
    const auto entry = props.find(row.Actor());
    Togglable* const prop = entry == props.end() ? nullptr : entry->second.Get();
    if (!prop) return Warning("Object is not togglable", row.Actor());

    _timeline->usedTogglables.push_back(prop);
    if (row.args.empty()) prop->Toggle("");
    for (const std::string& state : row.args) prop->Toggle(state);
}

void TimelineEventCLICKABLEACTOR::Act() {
    const Actor* const actor =
        CastMember(*this, row.Actor(), "Trying to set clickable actor, but actor is not spawned.");
    if (!actor) return;
    const bool ignoresClicks = row.HasArg(C::IGNORE_CLICKS_IN_MOVEMENT) && M::CFG()->mainConfig->useController;
    actor->object->GetOrAdd<ClickableActor>()->Init(StopNamed(row.Place()), ignoresClicks);
}

void TimelineEventTRYREACHTARGET::Act() {
    constexpr auto NOT_SPAWNED = "Trying to call TRY REACH TARGET on actor, but actor is not spawned.";
    const Actor* const actor = CastMember(*this, row.Actor(), NOT_SPAWNED);
    if (!actor) return;
    ClickableActor* const tourist = actor->object->Get<ClickableActor>();
    if (!tourist) return Error("TRY_REACH_TARGET needs a CLICKABLE_ACTOR row before it", row.Actor());

    tourist->associatedActors.clear();
    for (size_t i = 1; i < row.actors.size(); ++i)
        if (Actor* const other = CastMember(*this, row.actors[i], NOT_SPAWNED))
            tourist->associatedActors.push_back(other);
    tourist->targets.clear();
    for (const std::string& place : row.places) tourist->targets.push_back(StopNamed(place));
    tourist->walkAnimationName = row.args.empty() ? "walk" : row.LastArg();
    tourist->TryReachTarget();
}

TimelineEventCRITTER::TimelineEventCRITTER(Timeline& timeline, Row cells) : InstantEvent(timeline, std::move(cells)) {
    if (!C::IF_ENABLE_FREE_TO_PLAY) M::LM()->MainGameplay()->SetCritterShowBlocker();
}

void TimelineEventCRITTER::Act() {
    M::LM()->MainGameplay()->CritterSetup(row.actors, row.HasArg(INSTANTSHOW_PARAMETER),
                                          row.HasArg(DONTHIDE_PARAMETER));
}
