/*
 * Sends operatives to marked places of a scene. A tap on a marker locks the operative whose role
 * the place names and sets them walking; arrival starts a routine that waits out the work, plays
 * animations, runs an optional popup and speaks an optional line. Several such routines can run
 * side by side, and the one that completes the last place finishes the game. The lock on a worker
 * holds the steps together: the tap takes it, and the end of the job, a failed walk or the end of
 * the game gives it back.
 */
#include "minigames/kinds/MinigameGoTo.h"

#include "core/M.h"
#include "data/language/LangManager.h"
#include "engine/base/Strings.h"
#include "engine/data/Class.h"
#include "level/LevelDisplay.h"
#include "level/LevelManager.h"
#include "minigames/MinigameElementButton.h"
#include "presentation/audio/SoundMarkers.h"
#include "presentation/bubbles/BubbleCanvas.h"
#include "presentation/feedback/VFXManager.h"
#include "presentation/hud/IngameMenu.h"
#include "presentation/hud/ObjectivesUI.h"
#include "ui/UIManager.h"
#include "world/actors/Actor.h"
#include "world/operatives/Operative.h"
#include "world/stations/OperativeTarget.h"

template class Registered<MinigameGoTo>;

void MinigameGoTo::Target::Describe(Class<Target>& table) {
    table.Field<&Target::button>();
    table.Field<&Target::operativeTarget>();
    table.Field<&Target::onReachDelay>();
    table.Field<&Target::onReachAnimation>();
    table.Field<&Target::minigamePopup>();
    table.Field<&Target::bubbleText>();
}

void MinigameGoTo::Describe(Class<MinigameGoTo>& table) {
    table.Base<Minigame>();
    table.Field<&MinigameGoTo::targets>();
    table.Field<&MinigameGoTo::useStorySpeed>();
    table.Field<&MinigameGoTo::movementAnimationName>();
    table.Field<&MinigameGoTo::movementSpeed>();
    table.Field<&MinigameGoTo::OnFinishAnimationName>();
    table.Field<&MinigameGoTo::displayProgress>();
}

// A place that names what is not there was reported when it was loaded.
void MinigameGoTo::OnStart() {
    // Later code uses the marker and the operative target of a place without a check, and the game
    // ends when the count of done places equals the size of this list, so incomplete entries have
    // to go first.
    std::erase_if(targets, [](const Target& target) { return !target.button || !target.operativeTarget; });
    _reachedTargets.clear();
    _doneTargets = 0;
    for (const Target& target : targets) target.button->object->SetActive(true);
    Minigame::OnStart();
    // Without places no routine would run that could finish the game, so it ends here, as
    // completed and not as interrupted.
    if (targets.empty()) OnMinigameFinish(false);
}

// In a scene the place moves its people itself.
void MinigameGoTo::OnUpdate(float deltaTime) {
    if (M::LM()->IsGameplayPartCurrent())
        for (const Ref<Actor>& actor : M::LM()->GetActors())
            if (actor) actor->OnUpdate();
    for (const Target& target : targets)
        if (target.minigamePopup && target.minigamePopup->IsActive()) target.minigamePopup->OnUpdate(deltaTime);
}

void MinigameGoTo::OnButtonUp(MinigameElementButton* button) {
    const auto tapped = std::ranges::find(targets, button, [](const Target& one) { return one.button.Get(); });
    if (!button || tapped == targets.end()) return;
    Operative* const worker = M::LM()->GetOperativeByRole(tapped->operativeTarget->operativeRole);
    if (!worker) return;
    M::VFX()->DoPulse(button->object);
    // Testing and taking the lock are one step. A busy worker keeps the earlier job and the tap
    // only makes a sound, which also covers a second tap on the same marker during the walk.
    if (std::exchange(worker->targetLock, true)) return PlayMinigameSound(MinigameSoundMarker::sliderObstacleHit);
    PlayMinigameSound(MinigameSoundMarker::differenceClick);
    // Noted before the walk begins, so that both callbacks find the entry however soon they are
    // called.
    _lockedWorkers.emplace_back(worker);

    const std::string walk = Concat(movementAnimationName, "(spd=", movementSpeed, ')');
    const Ref<MinigameGoTo> self = this;
    const auto onArrival = [self, worker, place = static_cast<size_t>(tapped - targets.begin())] {
        // Someone who arrives after the end starts no job; the lock was already given back when
        // the game finished.
        if (self && self->IsActive()) self->Arrive(place, *worker);
    };
    const auto onFailure = [self, worker] {
        // The marker is still shown after a failed walk, so the place can be tapped again.
        if (self) self->Release(worker);
    };
    worker->WalkTo(tapped->operativeTarget, onArrival, onFailure, useStorySpeed, walk);
}

void MinigameGoTo::Arrive(size_t place, Operative& worker) {
    targets[place].operativeTarget->Interact(worker, [&worker] { worker.Idle(); });
    StartRoutine(OnReachTarget(place, &worker));
}

Routine MinigameGoTo::OnReachTarget(size_t place, Ref<Operative> worker) {
    // A copy, because the routine is suspended several times and should not depend on a reference
    // into the list.
    const Target target = targets[place];
    target.button->object->SetActive(false);
    // Progress counts arrivals, not finished jobs: with two of four places reached it shows .5,
    // even if both workers are still busy.
    _reachedTargets.push_back(place);
    ShowProgress();
    target.operativeTarget->PlayInteractionAnimation(worker, target.operativeTarget->interactionAnimation);
    co_await Seconds(target.onReachDelay);

    // The worker is checked anew after the waits, as it may be gone by then; the place still
    // counts as done.
    if (worker && worker->actor) worker->actor->PlayAnimation(Facing{}, target.onReachAnimation);
    if (target.minigamePopup) co_await ShowMinigame(target.minigamePopup);
    while (M::LM()->storyBubble) co_await NextFrame();  // one speaks after the other, as a tap closes every line
    if (worker && worker->bubbleSpeaker && !target.bubbleText.empty())
        M::UI()->bubbleCanvas->ShowStoryBubble(worker->bubbleSpeaker, M::LANG()->Item(target.bubbleText),
                                               BubbleType::Simple, TipType::Simple, false, false);
    while (M::LM()->storyBubble) co_await NextFrame();

    if (worker && worker->actor) worker->actor->PlayAnimation(Facing{}, OnFinishAnimationName, false);
    Release(worker);
    // Jobs can end in another order than they began, so a count tells which is the last.
    if (++_doneTargets == targets.size()) OnMinigameFinish(false);
}

// It does not nest, so that others can walk on behind it.
Routine MinigameGoTo::ShowMinigame(Ref<Minigame> minigame) {
    minigame->Prepare({.closable = minigame->closeOnClick});
    // The popup gets its frames from OnUpdate; this routine only waits until its object is
    // switched off or gone.
    minigame->OnStart();
    while (minigame && minigame->object->IsActiveSelf()) co_await NextFrame();
}

void MinigameGoTo::Release(Operative* worker) {
    if (worker) worker->targetLock = false;
    // Null entries are removed as well when the worker is null, so the loop in OnMinigameFinish
    // ends in that case too.
    std::erase(_lockedWorkers, worker);
}

// Who is still on the way walks on, and takes jobs again.
void MinigameGoTo::OnMinigameFinish(bool wasInterrupted) {
    while (!_lockedWorkers.empty()) Release(_lockedWorkers.back());
    for (const Target& target : targets)
        if (target.minigamePopup && target.minigamePopup->IsActive()) target.minigamePopup->OnMinigameFinish(true);
    Minigame::OnMinigameFinish(wasInterrupted);
}

void MinigameGoTo::ShowProgress() const {
    const IngameMenu* const menu = LevelDisplay::Menu();
    if (displayProgress && menu && menu->ingameBriefing)
        menu->ingameBriefing->SetProgress(static_cast<float>(_reachedTargets.size()) / targets.size());
}
