/*
 * Carries a side objective from its start to its outcome. `Init` opens the subscription, lets the
 * kind prepare, fills the panel and calls `Start`, where the kind adds its handlers. Those
 * handlers lead to `Score`, whose count `CheckSuccess` holds against the goal, or straight to
 * `Complete`. `Complete` ends the listening, pays the reward or handles the failure, and then
 * reports the outcome. `_running` ties these steps together: `Listen` needs it to hold a value,
 * and emptying it ends what was subscribed under it.
 */
#include "level/objectives/SideObjective.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/language/LangManager.h"
#include "data/sheets/main/MasterValuesSheet.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "level/LevelDisplay.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "level/timeline/Timeline.h"
#include "presentation/hud/HUD.h"
#include "presentation/hud/ObjectivesUI.h"
#include "ui/UIManager.h"

template class Registered<SideObjective>;

void SideObjective::Describe(Class<SideObjective>& table) {
    table.Field<&SideObjective::description>();
    table.Field<&SideObjective::icon>();
    table.Field<&SideObjective::goal>();
    table.Field<&SideObjective::reward>();
    table.Field<&SideObjective::showProgressText>();
    table.Field<&SideObjective::showProgressBar>();
    table.Field<&SideObjective::succeedAtTimelineEnd>();
}

std::string SideObjective::GetObjectiveDescription() const { return M::LANG()->Item(description); }

std::string SideObjective::GetObjectivesName() const {
    // Kinds in this table get a short name, the others their type name: "SideObjectiveServeNItems"
    // gives "_serve_n_items", while "SideObjectiveDontWasteItems" is not listed and comes back as
    // it is.
    static constexpr std::pair<std::string_view, const char*> OWN_NAMES[] = {
        {"DontFailOrderSideObjective", "_dont_fail_order"},
        {"DontServeCustomersSideObjective", "_dont_serve_customers"},
        {"SideObjectiveDontGetLessThanNHearts", "_dont_get_less_than_n_hearts"},
        {"SideObjectiveFillNProgressBars", "_fill_n_progress_bars"},
        {"SideObjectiveFullOrdersOnly", "_full_orders_only"},
        {"SideObjectivePickUpNItems", "_pick_n_items"},
        {"SideObjectiveRestockNStockers", "_restock_n_stockers"},
        {"SideObjectiveServeCharacterNTimes", "_serve_character_n_times"},
        {"SideObjectiveServeNItems", "_serve_n_items"},
        {"SideObjectiveStopActorFromReachingTarget", "_stop_actor_from_reaching_target"},
        {"SideObjectivesEarnNBonusesOfType", "_earn_n_bonuses_of_type"},
    };
    for (const auto& [kind, name] : OWN_NAMES)
        if (kind == Type().name) return name;
    return Type().name;
}

void SideObjective::Init() {
    // Must come before `Start`, since `Listen` dereferences `_running`.
    _running.emplace();
    // Comes before the panel is filled, because a kind may choose its icon here.
    Prepare();
    if (ObjectivesUI* const panel = LevelDisplay::Objectives()) panel->Init(this, showProgressText, showProgressBar);
    M::EM()->OnObjectiveOpen();
    if (C::IF_ENABLE_FREE_TO_PLAY)
        reward = static_cast<int>(M::MM()->masterValuesSheet->GetValue("pointsForSideObjective"));
    // `Init` does not zero the count or the completion; `Clear` does, so a second run needs
    // `Clear` first.
    M::EM()->OnSideObjectiveProgress(this, _count, goal);
    // Comes after the panel is set up, because a kind may show progress on it at once.
    Start();
}

bool SideObjective::TimeRuns() { return M::LM()->IsMainGameplayCurrent(); }

// With a goal of 3, the third call reports 3 of 3 first and completes the objective afterwards.
// Calls after completion change nothing.
void SideObjective::Score() {
    if (_complete) return;
    ++_count;
    if (ObjectivesUI* const panel = LevelDisplay::Objectives()) panel->SetProgress();
    M::EM()->OnSideObjectiveProgress(this, _count, goal);
    CheckSuccess();
}

void SideObjective::CheckSuccess() {
    // A goal of 0 is already met at a count of 0, as soon as this is called.
    if (!_complete && _count >= goal) Complete(true);
}

// It is complete before it pays, because the score's events may reach it.
void SideObjective::Complete(bool succeeded) {
    DebugManager::Log(Concat("Side objective: ", object->name, " success: ", succeeded ? "True" : "False"));
    _complete = true;
    success = succeeded;
    // From here `IsRunning` is false, which also stops the kinds that measure time in `OnFrame`.
    UnsubscribeFromEvents();
    if (ObjectivesUI* const panel = LevelDisplay::Objectives()) panel->SetCompleted(succeeded);
    OnCompleted();
    if (succeeded) {
        Reward();
    } else {
        // Otherwise the end of the script would still count a failed objective as met.
        succeedAtTimelineEnd = false;
        Timeline* const script = M::LM()->currentTimeline;
        // A script that has already finished is not failed afterwards.
        if (C::IF_ENABLE_FREE_TO_PLAY && script && !script->finished) script->FailLevel(true);
    }
    // Comes last, so listeners find `success` set and the reward or the failure already dealt
    // with.
    M::EM()->OnSideObjectiveComplete(this, succeeded);
}

void SideObjective::Reward() const {
    MinigameTimeManagement& gameplay = *M::LM()->MainGameplay();
    const ObjectivesUI* const panel = LevelDisplay::Objectives();
    // A forced completion adds no score, though the diamond below may still fly.
    if (!M::DM()->ForceCompleted()) gameplay.AddScore(reward, panel ? panel->object : nullptr, true);

    const HUD* const hud = LevelDisplay::Hud();
    // The score is already added here; a missing panel or HUD costs no more than the flight.
    if (!panel || !hud || !hud->diamondRawImage || !gameplay.useVFX) return;
    LevelDisplay::Fly({.from = panel->object->Position(),
                       .to = hud->GetDiamondPosition(),
                       .sprite = M::UI()->GetDifficultyDiamondSprite(gameplay.currentDifficulty, false)});
}

// Makes the objective ready for another `Init` without reporting an outcome.
// `succeedAtTimelineEnd` stays as it is; the kinds that rely on it set it again in `Start`.
void SideObjective::Clear() {
    _count = 0;
    _complete = success = false;
    UnsubscribeFromEvents();
}

void SideObjective::UnsubscribeFromEvents() { _running.reset(); }

void SideObjective::ShowProgress(float fraction) {
    if (ObjectivesUI* const panel = LevelDisplay::Objectives()) panel->SetProgress(fraction);
}

// An empty list accepts even a null thing; a list with names rejects null and needs an exact
// match.
bool SideObjective::IsListed(const std::vector<std::string>& names, const Component* thing) {
    return names.empty() || (thing && std::ranges::count(names, thing->object->name) > 0);
}

bool SideObjective::IsNamed(const Component* thing, std::string_view name) {
    return thing && thing->object->name == name;
}

EventManager& SideObjective::Events() { return *M::EM(); }
