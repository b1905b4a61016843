/*
 * Runs attempts at aiming and tossing: a press turns the gun, a release sends a shot, and full
 * holders are checked against the goals. `InitializeMinigame` sets up an attempt and hands the
 * gun, the goals and the holders the callbacks through which they report. `EndAttempt` closes it
 * by setting `_completed`, which halts the flight, the base circle and the aiming until the next
 * set-up. `Prepare` has to come before the start, as it drops the null entries that later loops
 * would use unchecked.
 */
#include "minigames/kinds/aim/MinigameAim.h"

#include "core/M.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "engine/widgets/Text.h"
#include "input/ClickCallback.h"
#include "minigames/kinds/aim/GunScript.h"
#include "minigames/kinds/aim/ObjectClockWiseRotator.h"
#include "minigames/kinds/aim/ObjectHolder.h"
#include "minigames/kinds/aim/ObjectToCreate.h"
#include "presentation/audio/SoundMarkers.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"

template class Registered<MinigameAim>;

void MinigameAim::Describe(Class<MinigameAim>& table) {
    table.Base<Minigame>();
    table.Field<&MinigameAim::objectsToShoot>();
    table.Field<&MinigameAim::whatToCreateObjects>();
    table.Field<&MinigameAim::slotsHolders>();
    table.Field<&MinigameAim::gunScript>();
    table.Field<&MinigameAim::baseCircle>();
    table.Field<&MinigameAim::rotateBaseCircle>();
    table.Field<&MinigameAim::rotateObjectHolders>();
    table.Field<&MinigameAim::showRecipe>();
    table.Field<&MinigameAim::angleToIncreas>();
    table.Field<&MinigameAim::speedOfBullets>();
    table.Field<&MinigameAim::timer>();
    table.Field<&MinigameAim::limitedShots>();
    table.Field<&MinigameAim::availableShotsCount>();
    table.Field<&MinigameAim::shotsLeftText>();
    table.Field<&MinigameAim::title>();
    table.Field<&MinigameAim::description>();
    table.Field<&MinigameAim::gunShotEvent>();
}

void MinigameAim::Prepare(const MinigameSetup& setup) {
    std::erase(objectsToShoot, nullptr);
    std::erase(whatToCreateObjects, nullptr);
    std::erase(slotsHolders, nullptr);
    // `_listens` is set only once a `ClickCallback` is there, and then keeps a repeated `Prepare`
    // from adding the actions twice.
    if (auto* presses = object->Get<ClickCallback>(); presses && !std::exchange(_listens, true)) {
        const auto aim = [this, presses] { AimAt(presses->eventPosition); };
        presses->AddAction(ActionButtonEventType::ButtonDown, this, aim);
        presses->AddAction(ActionButtonEventType::ButtonHold, this, aim);
        presses->AddAction(ActionButtonEventType::ButtonUp, this, [this] { ShootGun(); });
    }
    Minigame::Prepare(setup);
}

void MinigameAim::OnStart() {
    Minigame::OnStart();
    if (IsActive()) InitializeMinigame();
}

void MinigameAim::InitializeMinigame() {
    _completed = _readyToShoot = false;
    _afterRestartDelay = AFTER_RESTART_DELAY;
    _untilReload = timer;
    _currentShotCount = availableShotsCount;
    ToggleShotsLeftObjectActivity(limitedShots);
    ShowShotsLeft();

    baseCircle->Reset();
    // Runs at each restart too; the gun then keeps its pools and takes only the speed and the
    // callback.
    gunScript->Init(objectsToShoot, speedOfBullets, [this] { CheckCurrentBullets(); });
    _objsToMakeCounter = static_cast<int>(whatToCreateObjects.size());
    for (ObjectToCreate* goal : whatToCreateObjects) goal->Init([this] { OnGotGoalEvent(); });
    for (ObjectHolder* holder : slotsHolders) {
        holder->ToggleHolderChildren(showRecipe);
        holder->Begin(
            *gunScript, [this](ObjectHolder& full) { CheckIfReachesTheGoal(full); }, [this] { OutOfBulletsEvent(); });
    }
    // Leaves the holders catching and the sight hidden, whatever state the last attempt ended in.
    StopAiming();

    // Emptied so that a restart draws anew. The first thing is loaded at once, without waiting for
    // `timer`.
    _queue.clear();
    FillTheQueue();
    LoadNext();
}

// Needs at least one object to shoot, or there is no valid index to draw.
void MinigameAim::FillTheQueue() {
    while (_queue.size() < QUEUE_LENGTH) _queue.push_back(Random::Int(0, static_cast<int>(objectsToShoot.size())));
}

void MinigameAim::LoadNext() {
    gunScript->SetBullet(_queue.front());
    _queue.erase(_queue.begin());
    FillTheQueue();
}

void MinigameAim::OnUpdate(float deltaTime) {
    Minigame::OnUpdate(deltaTime);
    // Asked after the base update, which may have ended the minigame.
    if (!IsActive() || _completed) return;
    gunScript->OnUpdate();
    // The countdown runs only while the gun is empty and is not set again within an attempt. With
    // `timer` at 2, the first shot is followed by two seconds without a load; the value is then at
    // or below zero, so each later shot is replaced at the next update.
    if (!gunScript->IsLoaded() && (_untilReload -= Time::Delta()) <= 0) LoadNext();
    if (rotateBaseCircle) baseCircle->OnUpdate(rotateObjectHolders);
    _afterRestartDelay -= Time::Delta();
    // `AimAt` sets the flag on a press and while it is held. An update that finds it unset since
    // the last one ends the aiming without a shot.
    if (!std::exchange(_isPressed, false)) StopAiming();
}

// What is in flight meanwhile goes past the holders.
void MinigameAim::AimAt(Vec2 point) {
    if (!IsActive() || _completed) return;
    _isPressed = _readyToShoot = true;
    gunScript->FaceMouse(point);
    gunScript->ShowSight(true);
    SetHoldersCatch(false);
}

// Also when the pointer was let go outside the picture.
void MinigameAim::StopAiming() {
    _readyToShoot = false;
    gunScript->ShowSight(false);
    SetHoldersCatch(true);
}

void MinigameAim::OnButtonDown(MinigameElementButton*) { StopAiming(); }

void MinigameAim::ShootGun() {
    // `StopAiming` follows in any case: it makes the holders catch again, which the shot just sent
    // depends on.
    if (_readyToShoot && _afterRestartDelay <= 0 && gunScript->IsLoaded()) Shoot();
    StopAiming();
}

void MinigameAim::Shoot() {
    if (!limitedShots) {
        gunScript->Shoot({});
    } else if (_currentShotCount > 0) {
        // The shot carries the number before the decrement, itself included. With 3 left it
        // carries 3 and the text shows 2; the last one carries 1, which `WasLastShot` looks for.
        gunScript->Shoot(_currentShotCount--);
        ShowShotsLeft();
    }
    gunShotEvent.Raise();
    PlayMinigameSound(MinigameSoundMarker::aimGunShot);
}

void MinigameAim::SetHoldersCatch(bool catches) const {
    for (ObjectHolder* holder : slotsHolders) holder->SetCatches(catches);
}

void MinigameAim::CheckIfReachesTheGoal(ObjectHolder& holder) {
    // Goals are tried in their listed order and those already met are skipped, so one full holder
    // counts for one goal at most.
    const auto goal = std::ranges::find_if(whatToCreateObjects, [&](const ObjectToCreate* open) {
        return !open->IsMet() && open->IsCorrect(holder.Contents());
    });
    // Only now, because the search above reads the contents.
    holder.ClearCells();
    if (goal != whatToCreateObjects.end()) {
        (*goal)->DeacreaseCounter();
    } else {
        Tweens::Shake(holder.object, {.12f, 0}, .05f, {.seconds = .4f});
        PlayMinigameSound(MinigameSoundMarker::sliderObstacleHit);
    }
    // The shot that filled the holder may have been the last. If its goal has just ended the
    // attempt, `_completed` keeps the question from being asked.
    CheckCurrentBullets();
    baseCircle->IncreaseAngle(angleToIncreas);
}

void MinigameAim::OnGotGoalEvent() {
    PlayMinigameSound(MinigameSoundMarker::objectComplete);
    // Each goal reports here when it is met; with 2 goals the first report leaves 1 and play goes
    // on.
    if (--_objsToMakeCounter > 0) return;
    // Closes the attempt before the delayed finish, so that nothing is tossed or caught while it
    // waits.
    EndAttempt();
    StartRoutine(OnMinigameFinishWithDelay());
}

void MinigameAim::CheckCurrentBullets() {
    if (limitedShots && _currentShotCount <= 0 && !_completed) OutOfBulletsEvent();
}

void MinigameAim::OutOfBulletsEvent() {
    // Paired with `ResumeSlider` in `OnMinigameRestart`.
    StopSlider();
    EndAttempt();
    // Wraps a method as an answer. The reference and the active state are tested when the answer
    // comes, as the minigame may have ended while the question was open.
    const auto answer = [self = Ref<MinigameAim>(this)](void (MinigameAim::*deed)()) {
        return [self, deed] {
            if (self && self->IsActive()) (*self.*deed)();
        };
    };
    // The first answer starts a new attempt, the second closes the minigame.
    M::UI()->confirmationPopup->Open(answer(&MinigameAim::OnMinigameRestart), answer(&MinigameAim::OnCloseMiniGameByX),
                                     title, description, "ui_yes", "ui_no");
    M::UI()->confirmationPopup->BeginAtYes();
}

void MinigameAim::EndAttempt() {
    _completed = true;
    StopAiming();
    // Takes the shots back without reporting misses, so this cannot lead back into the question.
    // It may run from within the gun's own update, which goes over a copy for that reason.
    gunScript->KillAllTheBullets();
    for (ObjectHolder* holder : slotsHolders) holder->ClearCells();
}

void MinigameAim::OnMinigameRestart() {
    ResumeSlider();
    Minigame::OnMinigameRestart();
    // A restart can also come in the middle of an attempt, when `EndAttempt` has not cleared the
    // flight.
    gunScript->KillAllTheBullets();
    InitializeMinigame();
}

void MinigameAim::OnMinigameFinish(bool wasInterrupted) {
    gunScript->KillAllTheBullets();
    Minigame::OnMinigameFinish(wasInterrupted);
}

void MinigameAim::ShowShotsLeft() const {
    if (shotsLeftText) shotsLeftText->SetText(std::to_string(_currentShotCount));
}

void MinigameAim::ToggleShotsLeftObjectActivity(bool show) const {
    if (shotsLeftText) shotsLeftText->object->SetActive(show);
}

std::vector<Ref<Object>> MinigameAim::RandomlyPickObjectsToShoot(int maxAmmountOfObjects) const {
    std::vector<Ref<Object>> left = objectsToShoot, picked;
    // The upper bound is left out of the draw, hence the 1 added: a maximum of 3 gives 1 to 3. A
    // maximum below 1 counts as 1, and a shorter list gives fewer.
    const int count = Random::Int(1, std::max(maxAmmountOfObjects, 1) + 1);
    while (!left.empty() && std::ssize(picked) < count) {
        const auto drawn = left.begin() + Random::Int(0, static_cast<int>(left.size()));
        picked.push_back(*drawn);
        left.erase(drawn);
    }
    return picked;
}
