/*
 * Drives a booster button from its setup to the end of its cooldown. `Init` gives it an id, a look
 * and a click handler; `Activate` asks the `BoosterManager` to set the current booster off and, if
 * that worked, starts one routine that times the effect and then the cooldown. The manager's flags
 * for both phases keep a second activation out, while the fill, the text and the animator's
 * triggers show the phase.
 */
#include "presentation/hud/BoosterObject.h"

#include "core/M.h"
#include "core/debug/DebugManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/records/BoosterData.h"
#include "engine/animators/Animator.h"
#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/Button.h"
#include "level/BoosterManager.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "ui/UIConfig.h"
#include "ui/UIManager.h"

template class Registered<BoosterObject>;

void BoosterObject::Describe(Class<BoosterObject>& table) {
    table.Field<&BoosterObject::countPanel>();
    table.Field<&BoosterObject::checkMarker>();
    table.Field<&BoosterObject::countText>();
    table.Field<&BoosterObject::mainText>();
    table.Field<&BoosterObject::icon>();
    table.Field<&BoosterObject::fill>();
    table.Field<&BoosterObject::button>();
}

void BoosterObject::OnCreated() {
    button->onClick.Subscribe(this, [this] {
        // Calls a copy, since assigning `_onClick` during the call would destroy the function that
        // is still running.
        if (const auto onClick = _onClick) onClick();  // it may replace itself
    });
}

void BoosterObject::Init(std::string id, std::function<void()> onClick, Look look) {
    if (Animator* animator = object->Get<Animator>()) {
        animator->SetEnabled(look.animated);
    } else if (look.animated) {
        DebugManager::LogError("Tried to use animator on BoosterObject, but animator is null.");
    }
    // The id and the plus are set before the icon and the count are drawn from them; `Deselect` at
    // the end refreshes the count.
    boosterId = std::move(id);
    _showPlus = look.plus;
    if (onClick) _onClick = std::move(onClick);
    ShowOwnIcon();
    countPanel->SetActive(look.countBox);
    mainText->SetText("");
    Deselect();
}

void BoosterObject::Refresh() {
    if (boosterId.empty()) return;
    const int owned = M::PP()->GetBoosterCount(boosterId);
    // With none owned the text is "+" or "0", depending on the look; from 1 on it is the number.
    countText->SetText(owned == 0 && _showPlus ? "+" : std::to_string(owned));
}

void BoosterObject::SetIcon(Asset<Sprite> sprite) { icon->sprite = std::move(sprite); }

void BoosterObject::ShowOwnIcon() {
    if (boosterId.empty()) return;
    // An id without data leaves the icon as it was.
    if (const BoosterData* booster = BoosterManager::GetBoosterData(boosterId)) SetIcon(booster->icon);
}

void BoosterObject::SetDefaultImage() { SetIcon(M::UI()->GameSkin()->boosterDefaultLockSprite); }

void BoosterObject::SetLock(bool isLocked) {
    isLocked ? SetDefaultImage() : ShowOwnIcon();
    button->interactable = !isLocked;
    countPanel->SetActive(!isLocked);
}

void BoosterObject::Select() { checkMarker->SetActive(true); }

void BoosterObject::Deselect() {
    checkMarker->SetActive(false);
    Refresh();
}

void BoosterObject::Show() { object->SetActive(true); }

void BoosterObject::Hide() {
    object->SetActive(false);
    fill->SetEnabled(false);
    mainText->SetText("");
}

void BoosterObject::Activate() {
    BoosterManager& boosters = *M::BoosterManager();
    // Kept from before the activation, as its duration and cooldown are needed afterwards.
    const BoosterData* const booster = boosters.currentBooster;
    if (boosters.boosterActivated || boosters.boosterOnCooldown) return;
    boosters.ActivateCurrentBooster();
    // The flag tells whether the activation took place. If it did not, nothing is signalled or
    // timed.
    if (!boosters.boosterActivated) return;
    Signal("Click");

    // A booster that ends a puzzle has had this button hidden by now.
    if (!object->IsActiveInHierarchy()) return boosters.RemoveBoosterFromGame(false);
    StartRoutine(Run(booster->duration, booster->cooldown));
}

// The booster goes when it has no cooldown or was the player's last, and the button offers the choice again.
Routine BoosterObject::Run(float duration, float cooldown) {
    // The effect ends before the cooldown starts, and the cooldown is over before the booster may
    // be removed.
    co_await FillImage(duration);
    M::BoosterManager()->EndBoosterEffect();
    Signal("OnCooldown");
    co_await Cooldown(cooldown);
    fill->SetEnabled(false);
    Signal("OnActive");
    // With a cooldown of 10 and 2 left the booster stays for another go; with 0 left it is
    // removed.
    if (cooldown <= 0 || M::PP()->GetBoosterCount(boosterId) == 0) M::BoosterManager()->RemoveBoosterFromGame(true);
}

Routine BoosterObject::FillImage(float seconds) {
    fill->SetEnabled(true);
    fill->clockwise = true;
    // Fills up: with 4 of 10 seconds left it stands at .6. A duration of 0 skips the loop, and
    // with it the division.
    for (float left = seconds; left > 0;) {
        fill->fillAmount = 1 - left / seconds;
        co_await NextFrame();
        const MinigameTimeManagement* const gameplay = M::LM()->MainGameplay();
        // Checked after the wait, so that a frame spent in a pause takes nothing off. Without a
        // main gameplay the time simply runs.
        if (!gameplay || !gameplay->isPaused) left -= Time::Delta();
    }
}

Routine BoosterObject::Cooldown(float seconds) {
    // Blocks `Activate` until the loop below has run out.
    M::BoosterManager()->boosterOnCooldown = true;
    fill->clockwise = false;
    for (float left = seconds; left > 0; left -= Time::Delta()) {
        fill->fillAmount = left / seconds;
        // Rounded up, so 2.3 seconds show as 3 and the last second as 1, not 0.
        mainText->SetText(std::to_string(static_cast<int>(std::ceil(left))));
        co_await NextFrame();
    }
    mainText->SetText("");
    M::BoosterManager()->boosterOnCooldown = false;
}

void BoosterObject::Signal(std::string_view trigger) const {
    if (Animator* animator = object->Get<Animator>()) animator->SetTrigger(trigger);
}
