/*
 * Shows what the cooker is doing through animator flags, one visible item sprite, a dial or
 * slider, a fading trigger and a repeated sound. The clock in Cook drives it: ShowCooking opens,
 * ShowRaw follows each frame, and ShowEmpty clears up. ShowItem can hide only what is in items, so
 * PrepareDisplay has to complete that list first.
 */
#include "world/stations/ItemCooker.h"

#include "core/C.Constants.h"
#include "core/M.h"
#include "engine/animators/Animator.h"
#include "engine/base/Enum.h"
#include "engine/base/Time.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Object.h"
#include "engine/tweens/Tweens.h"
#include "engine/widgets/controls/Slider.h"
#include "level/LevelManager.h"
#include "level/Minigame.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/feedback/VFXManager.h"

namespace {

constexpr float DEGREES_A_PHASE = -120;  // the arrow goes round once, clockwise
constexpr float NUDGE_TIME = .6f;
constexpr Vec2 NUDGE{.25f, .25f};

}  // namespace

void ItemCooker::PrepareDisplay() {
    for (const CookerRecipe& recipe : cookerRecipes) {
        Items shown = recipe.ItemsOnlyShown();
        shown.push_back(recipe.output);
        // Only items below this object are added; one on the cooker's own object is left out, or
        // hiding it would hide the cooker's sprite.
        for (Item* item : shown)
            if (item && item->object != object && item->object->IsWithin(object) && !Holds(items, item))
                items.emplace_back(item);
    }
    if (currentSate != CookerState::Idle) return;
    // The state is idle already, but SetState is still needed to pass the flags to the animator. A
    // cooker at work is left as it is.
    SetState(CookerState::Idle);
    ShowEmpty();
}

void ItemCooker::SetState(CookerState state) {
    currentSate = state;
    if (auto* const animator = object->Get<Animator>())
        for (const auto& [name, value] : EnumEntries<CookerState>())
            animator->SetFlag(name, value == static_cast<int>(state));
}

void ItemCooker::ShowCooking() {
    // The alpha is noted before the fade begins, for ShowEmpty to bring back.
    if (_triggerSprite) _triggerAlpha = _triggerSprite->color.a;
    FadeTrigger(0);
    if (Dial()) Dial()->SetActive(true);
    ShowSlider(true);
}

// The raw item and the stages each get an equal share of the time.
void ItemCooker::ShowRaw(float fraction) {
    TurnDial(fraction);
    if (timeSlider) timeSlider->SetFraction(fraction);

    const Items& stages = currentCookerRecipe->stages;
    // With two stages there are three shares: a fraction of .5 gives 1.5, so the first stage
    // shows. At 1 the product is 3, and the cap of 2 keeps the index within the list.
    const size_t stage = std::min(static_cast<size_t>(fraction * (stages.size() + 1)), stages.size());
    if (stage > 0) return ShowItem(stages[stage - 1]);
    ShowItem(showRawItem ? currentCookerRecipe->raw.Get() : nullptr);
}

void ItemCooker::ShowEmpty() const {
    FadeTrigger(_triggerAlpha);
    if (Dial()) Dial()->SetActive(false);
    ShowSlider(false);
    ShowItem(nullptr);
}

void ItemCooker::ShowItem(const Item* shown) const {
    for (const Item* item : items)
        if (auto* const sprite = item ? item->object->Get<SpriteRenderer>() : nullptr)
            sprite->SetEnabled(item == shown);
}

Object* ItemCooker::Dial() const { return useTimerDisplay ? object->Child(0) : nullptr; }

// Cooking runs from 0 to 1, done from 1 to 2 and burned from 2 to 3, so 1.5 stands at -180
// degrees.
void ItemCooker::TurnDial(float phases) const {
    if (Object* arrow = Dial() ? Dial()->Child(0) : nullptr) arrow->SetRotation(phases * DEGREES_A_PHASE);
}

void ItemCooker::ShowSlider(bool shown) const {
    if (timeSlider) timeSlider->object->SetActive(shown);
}

void ItemCooker::FadeTrigger(float alpha) const {
    if (hideTriggerOnCook && _triggerSprite) Tweens::Fade(_triggerSprite->object, alpha, {.seconds = C::FADE_TIME});
}

void ItemCooker::RingWhileDone() {
    const Minigame* const gameplay = M::LM()->currGameplay;
    _doneSoundTimer -= Time::Delta();
    // What PlaySound returns is the wait before the next ring. The timer runs on while the game is
    // inactive, so a ring that fell due then comes as soon as it is active again.
    if (_doneSoundTimer <= 0 && gameplay && gameplay->IsActive())
        _doneSoundTimer = M::AM()->PlaySound(GameSoundMarker::cookerDoneLoop, object);
}

// A tap that sends nobody is answered all the same.
void ItemCooker::AskForPatience() const {
    if (M::VFX()) M::VFX()->DoPulse(Dial() ? Dial() : object, NUDGE_TIME, NUDGE);
    M::AM()->PlaySound(UISoundMarker::buttonHover, object);
}
