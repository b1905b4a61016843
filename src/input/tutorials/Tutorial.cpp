/*
 * Carries a hint from its trigger to its end. HandleAction stores the trigger's target and
 * condition and reports to the TutorialManager; Activate then decides whether to drop the hint, to
 * finish it at once as already done, or to show it. While it is open, Update drives the step, and
 * a click that fits its rule ends it through FinishCurrentEvent. The profile's list of seen ids
 * keeps it from coming again.
 */
#include "input/tutorials/Tutorial.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/scene/Object.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/controls/Button.h"
#include "input/InputManager.h"
#include "input/PlayerController.h"
#include "input/tutorials/TutorialManager.h"
#include "input/tutorials/TutorialStep.h"
#include "level/LevelManager.h"
#include "level/timeline/rows/Stage.h"
#include "presentation/bubbles/BubbleSpeaker.h"
#include "world/actors/ClickableActor.h"
#include "world/operatives/Operative.h"
#include "world/places/OrderTarget.h"
#include "world/stations/ItemCooker.h"
#include "world/stations/OperativeTarget.h"

namespace {

bool IsLinedUp(const Object& target) {
    const auto* const station = PlayerController::MeantBy(target)->Get<OperativeTarget>();
    return station && std::ranges::any_of(M::LM()->operatives, [&](const Operative* operative) {
               return operative && std::ranges::count(operative->Jobs(), station) > 0;
           });
}

// It cooks, or what it cooks is on the tray.
bool IsCookedWith(const Object& target) {
    const auto* const cooker = target.Get<ItemCooker>();
    const Operative* const operative = M::LM()->GetMainOperative();
    if (!cooker || !operative) return false;
    return cooker->currentSate == CookerState::Cooking ||
           std::ranges::any_of(cooker->cookerRecipes,
                               [&](const CookerRecipe& recipe) { return operative->HasItemFromList({recipe.output}); });
}

// A customer at the table keeps this false, as the table may yet need clearing after him.
bool HasNothingToClear(const Object& target) {
    const auto* const table = target.Get<OrderTarget>();
    return table && table->cleanable && !table->NeedsCleaning() && !table->customer;
}

}  // namespace

bool Tutorial::IsDone(const Object& target) {
    const auto* const visitor = target.Get<ClickableActor>();
    return IsLinedUp(target) || IsCookedWith(target) || HasNothingToClear(target) ||
           (visitor && visitor->WasSentHome());
}

Tutorial::Tutorial(TutorialRow cells) : row(std::move(cells)) {}
Tutorial::~Tutorial() = default;

void Tutorial::HandleAction(Object* target, std::function<bool()> holds) {
    if (_isOpen || IsSeen()) return;
    _target = target;
    // Kept apart from _target, which may be gone by the time of Activate: a hint whose trigger had
    // a target then fails in CanShow instead of searching for a substitute.
    _triggerHasTarget = target;
    _triggerHolds = std::move(holds);
    M::TutorialManager()->OnActivateTutorialEvent(*this);
}

void Tutorial::Activate() {
    if (_isOpen || IsSeen() || !CheckConditions()) return;
    if (!_triggerHasTarget) _target = FindTarget();
    if (!CanShow()) return;
    if (!row.clickToContinue && _target && IsDone(*_target)) {
        // With the cooker busy and no one sent to it, the hint is put off: nothing is marked as
        // seen, so a later trigger can bring it back. Once an operative has the station among his
        // jobs, it is finished without being shown.
        const bool isStillNews = !IsLinedUp(*_target) && IsCookedWith(*_target);  // and comes with the next order
        if (!isStillNews) FinishCurrentEvent();
        return;
    }
    _isOpen = true;
    Show();
}

bool Tutorial::CanShow() const {
    // A row without objectName, started by a trigger without a target, may show with none;
    // otherwise a missing or hidden target stops it.
    const bool wantsTarget = _triggerHasTarget || !row.objectName.empty();
    const bool hasTarget = _target && _target->IsActiveInHierarchy();
    return (hasTarget || !wantsTarget) && (!_triggerHolds || _triggerHolds());
}

void Tutorial::Show() {
    const Object* const speaker =
        Scenes::FindFirst([this](Object& object) { return object.name == row.speaker && object.Get<BubbleSpeaker>(); });
    TutorialStep::Look look{
        .message = row.message,
        .speaker = speaker ? speaker->Get<BubbleSpeaker>() : nullptr,
        .pointedAt = _target,
        .explained = FindExplained(),
        .arrowRotation = row.arrowRotation,
        .arrowOffset = row.arrowOffset,
        .pausesGame = row.blockTimeline,
    };
    _step = std::make_unique<TutorialStep>(std::move(look), [this] {
        const auto finish = [this] { FinishCurrentEvent(); };
        if (!row.clickToContinue) return ClickRule::For(_target, finish);
        // The target's button goes along so that AnyClick can leave it pressable; pressing it
        // finishes the hint as well.
        return ClickRule::AnyClick(finish, _target ? _target->Get<Button>() : nullptr);
    });
}

void Tutorial::Update() {
    // Closed this way, the hint is not marked as seen, so its trigger can open it again.
    if (_step && !_step->Update()) CloseTutorial();
}

void Tutorial::CloseTutorial() {
    _isOpen = false;
    _step = nullptr;
}

void Tutorial::FinishCurrentEvent() {
    // Seen first, event last: a hint that waits for this id may react within the call, and has to
    // find this one closed and the block already lifted, or its own could be lifted with it.
    M::PP()->SetSeenUITutorial(row.uniqueId);
    CloseTutorial();
    M::IN()->SetTutorialBlockActive(false);
    M::EM()->OnTutorialEventFinished(row.uniqueId);
}

Object* Tutorial::FindTarget() const { return Stage::Find(row.objectName); }
Object* Tutorial::FindExplained() const { return _wish; }

bool Tutorial::CheckConditions() const { return std::ranges::all_of(row.conditions, &TutorialCondition::Check); }

bool Tutorial::IsSeen() const { return std::ranges::count(M::PP()->GetSeenUITutorials(), row.uniqueId) > 0; }
