/*
 * Runs an operative's queue of jobs. `AddTarget` queues a station with its forecast,
 * `CheckTargets` takes the next job when the operative is free, and `TakeJob` walks there and lets
 * `StartWork` hand over to the station. `FinishJob` or `FailJob` then leads through `EndJob` back
 * to `CheckTargets`, which idles once the queue is empty. `_activity` holds the present stage, by
 * which `OnUpdate` recovers when a walk or a station is lost.
 */
#include "world/operatives/Operative.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/balance/BalanceManager.h"
#include "data/sheets/main/MasterValuesSheet.h"
#include "engine/base/Strings.h"
#include "engine/data/Class.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "world/actors/Actor.h"
#include "world/customers/Customer.h"
#include "world/paths/Movement.h"
#include "world/places/OrderTarget.h"
#include "world/stations/CheckoutRegister.h"
#include "world/stations/ItemMaker.h"

template class Registered<Operative>;

void Operative::Init() {
    const MasterValuesSheet& values = *M::MM()->masterValuesSheet;
    inventorySize = static_cast<int>(values.GetValue("defaultInventorySize"));
    _idleMinTreshold = M::BM()->idleMinTime;
    _idleMaxTreshold = M::BM()->idleMaxTime;
    bubbleSpeaker = object->Get<BubbleSpeaker>();
    if (movement) movement->gameplaySpeed = values.GetValue("operativeGameplaySpeed");
}

void Operative::AddTarget(OperativeTarget* tapped, bool addAsFirst, bool breakLock, bool ignoreLock) {
    const auto gameplay = M::LM()->MainGameplay();
    if (!tapped || !gameplay || !gameplay->IsActive()) return;  // a job taken later would run into the outro
    OperativeTarget* const target = RedirectToCheckout(tapped);
    if (IsAnotherOnTheWayTo(target)) return;

    Job job{.operativeTarget = target, .tapped = tapped};
    if (auto* const maker = target->object->Get<ItemMaker>()) {
        job.ghostItem = Predict(*maker);
        // The reservation moves into the job, which gives it back in `EndJob`. Emptying
        // `_lastReserved` keeps the next job from taking it over.
        job.input = std::exchange(_lastReserved, nullptr);
    }
    _schedule.insert(addAsFirst ? _schedule.begin() : _schedule.end(), job);
    target->OnTargetAdded();
    M::EM()->OnOperativeTargetAdded(target, this);

    _idleCoroutine.Stop();
    // If it is busy, the job just waits in the queue until `EndJob` checks it.
    if (!IsBusy() || breakLock) CheckTargets(breakLock, ignoreLock);
}

// A tap on a guest who waits to pay means the till.
OperativeTarget* Operative::RedirectToCheckout(OperativeTarget* tapped) const {
    const auto* const place = tapped->object->Get<OrderTarget>();
    if (!place || !place->customer || place->customer->nextAction != CustomerAction::Leave) return tapped;
    // A place that needs cleaning keeps the tap for itself.
    if (place->NeedsCleaning()) return tapped;

    CheckoutRegister* const till = M::LM()->GetCheckoutRegister();
    if (!till) return tapped;
    // In single player, only the operative with the till's role is sent there; otherwise whoever
    // was tapped for goes.
    const bool isCashier =
        M::MM()->gameplayType != GameplayType::Singleplayer || M::LM()->GetOperativeByRole(till->operativeRole) == this;
    return isCashier ? till : tapped;
}

bool Operative::IsAnotherOnTheWayTo(const OperativeTarget* target) const {
    return std::ranges::any_of(M::LM()->operatives, [&](const Operative* other) {
        // Only the station that another is heading for now counts, not those in its queue.
        return other && other != this && other->GetCurrentTarget() == target;
    });
}

void Operative::CheckTargets(bool breakLock, bool ignoreLock) {
    // `ignoreLock` passes and leaves the lock in place, `breakLock` opens it for good, and without
    // either nothing happens.
    if (targetLock && !ignoreLock) {
        if (!breakLock) return;
        targetLock = false;
    }
    if (IsOnJob()) return;  // the next job is taken when this one ends

    currentInteractiontarget = nullptr;
    DeleteTargetFromSchedule(nullptr);  // stations that are gone
    if (_schedule.empty()) return Idle();
    // If a script is walking it somewhere, the job stays queued, and `OnUpdate` tries again after
    // the walk.
    if (!GetCurrentTarget()) TakeJob();
}

void Operative::TakeJob() {
    // The steps of one dish share their ghost, so an equal entry means that the dish goes on.
    // Otherwise the bubble and the last job's leftover ghost are cleared away.
    if (_currentEvent.ghostItem != _schedule.front().ghostItem) {
        HideBubble();
        std::erase(_inventoryGhosts, _currentEvent.ghostItem);
    }
    _currentEvent = std::move(_schedule.front());
    _schedule.pop_front();
    // Gives callbacks of earlier jobs away as late, see `FinishJob`.
    ++_jobNumber;
    _activity = Activity::Walking;
    initTarget = _currentEvent.tapped;

    // The station to walk to may differ from the queued one. The job keeps the queued one, which
    // hears of the end in `EndJob`.
    OperativeTarget* const station = _currentEvent.operativeTarget->GetTarget();
    currentInteractiontarget = station;
    const auto* const maker = station->object->Get<ItemMaker>();
    // A maker that has no use for the dish in hand makes the operative drop it; a station that
    // isn't a maker leaves it alone.
    if (maker && virtualItem && !maker->RecipeTaking(virtualItem)) SetVirtualItem(nullptr);

    DebugManager::Log(Concat(object->name, " goes to ", station->object->name));
    WalkTo(
        station, [this] { StartWork(); }, [this] { FailJob(); }, station->useStorySpeed);
}

void Operative::StartWork() {
    if (!currentInteractiontarget) return FailJob();
    _activity = Activity::Working;
    // The station may call back late, so the callback checks that the operative still exists and
    // brings the job's number along.
    currentInteractiontarget->Interact(*this, [self = Ref<Operative>(this), number = _jobNumber] {
        if (self) self->FinishJob(number);
    });
}

void Operative::FinishJob(int number) {
    // If job 7 reports while job 8 is under way, nothing happens. The same goes for a second
    // report, since `EndJob` has changed the activity.
    if (number != _jobNumber || _activity != Activity::Working) return;
    EventSucceded();
    EndJob();
}

void Operative::FailJob() {
    EventFailed();
    EndJob();
}

void Operative::EndJob() {
    _activity = Activity::BetweenJobs;
    // The entry is shared, so it can be released even if the item has left the tray.
    if (_currentEvent.input) _currentEvent.input->used = false;
    if (_currentEvent.operativeTarget) _currentEvent.operativeTarget->OnJobEnded(*this);
    // Comes last, because `TakeJob` overwrites `_currentEvent`.
    CheckTargets();
}

// Scripts take walkers elsewhere, and stations vanish, without a word to the operative. It must not wait for one.
void Operative::OnUpdate() {
    PathWalker::OnUpdate();
    if (GetCurrentTarget()) return;

    const OperativeTarget* const station = currentInteractiontarget;
    switch (_activity) {
        case Activity::Walking:
            return FailJob();
        case Activity::GoingHome:
            return OnWalkHomeFailed();
        case Activity::BetweenJobs:
            return CheckTargets();
        case Activity::Working:
            // A station that is gone or switched off may never call back, so its job counts as
            // finished, not as failed.
            if (!station || !station->object->IsActiveInHierarchy()) FinishJob(_jobNumber);
            return;
        case Activity::Idle:
            if (!_schedule.empty()) CheckTargets();
            return;
    }
}

std::vector<OperativeTarget*> Operative::Jobs() const {
    std::vector<OperativeTarget*> stations;
    if (currentInteractiontarget) stations.push_back(currentInteractiontarget);
    for (const Job& job : _schedule)
        if (job.operativeTarget) stations.push_back(job.operativeTarget);
    return stations;
}

// The station as it was queued, before `GetTarget` could lead to another.
OperativeTarget* Operative::GetInitTarget() const { return _currentEvent.operativeTarget; }

void Operative::DeleteTargetFromSchedule(const OperativeTarget* target) {
    std::erase_if(_schedule, [&](const Job& job) { return job.operativeTarget == target; });
}

bool Operative::HasTargetInSchedule(const OperativeTarget* target) const {
    return target && (GetCurrentTarget() == target ||
                      std::ranges::any_of(_schedule, [&](const Job& job) { return job.operativeTarget == target; }));
}

bool Operative::TargetUsesStorySpeed(const PathTarget* target) {
    const auto* const station = target ? target->object->Get<OperativeTarget>() : nullptr;
    return station && station->useStorySpeed;
}

void Operative::Halt() {
    PathWalker::Halt();
    // Before `currentInteractiontarget` is cleared, since the station has to be told to stop.
    if (_activity == Activity::Working && currentInteractiontarget) currentInteractiontarget->Abandon();
    // The current job joins the queue so that its station hears of the end like the others.
    // Without a current job, this adds an empty one that the loop skips.
    _schedule.push_front(std::exchange(_currentEvent, {}));
    // The queue is emptied before the loop, so a station that changes it in `OnJobEnded` doesn't
    // disturb the iteration.
    for (const Job& job : std::exchange(_schedule, {}))
        if (job.operativeTarget) job.operativeTarget->OnJobEnded(*this);

    _activity = Activity::Idle;
    currentInteractiontarget = nullptr;
    targetLock = false;
    // `EndJob` doesn't run for these jobs, so this releases the reservations on the tray and
    // clears the ghosts for all of them.
    EventFailed();
    _idleCoroutine.Stop();
    HideBubble();
    WearTray(false);
    if (actor) actor->Idle();
}

void Operative::HideBubble() const {
    if (bubbleSpeaker) bubbleSpeaker->HideCurrentBubble();
}
