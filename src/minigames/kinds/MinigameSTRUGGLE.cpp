/*
 * Turns strokes and taps on a slider into progress that sinks again whenever the handle is not
 * held. Pressing grips the handle and widens its collider, holding sets the value from the
 * distance pulled, and releasing restores the collider. The active slider is kept after the
 * release, so that OnUpdate can go on lowering it. Reaching the end sets `_complete`, which stops
 * gripping, pulling and sinking until the next start.
 */
#include "minigames/kinds/MinigameSTRUGGLE.h"

#include "engine/data/Class.h"
#include "engine/queries/Collider.h"
#include "engine/sound/SoundSource.h"
#include "engine/widgets/controls/Slider.h"
#include "input/ClickCallback.h"
#include "minigames/MinigameElementSlider.h"

template class Registered<MinigameSTRUGGLE>;

namespace {

constexpr float STEPS_A_SECOND = 60;
constexpr float SHORTEST_STROKE = .2f;  // units
constexpr float CLEARLY_MOVED = .08f;   // of the slider

// How far the pointer has gone the slider's way.
float Along(SlideDirection direction, Vec2 way) {
    // Only the part along the slider counts: for RightToLeft, a way of (-.5, .2) gives .5.
    switch (direction) {
        case SlideDirection::LeftToRight:
            return way.x;
        case SlideDirection::RightToLeft:
            return -way.x;
        case SlideDirection::BottomToTop:
            return way.y;
        case SlideDirection::TopToBottom:
            return -way.y;
    }
    return 0;
}

}  // namespace

void MinigameSTRUGGLE::Describe(Class<MinigameSTRUGGLE>& table) {
    table.Base<Minigame>();
    table.Field<&MinigameSTRUGGLE::dropPerSecond>();
    table.Field<&MinigameSTRUGGLE::dropTimeInterval>();
    table.Field<&MinigameSTRUGGLE::targetDistance>();
    table.Field<&MinigameSTRUGGLE::dragRange>();
    table.Field<&MinigameSTRUGGLE::tapDistance>();
    table.Field<&MinigameSTRUGGLE::onMoved>();
    table.Field<&MinigameSTRUGGLE::strokeSounds>();
}

void MinigameSTRUGGLE::OnStart() {
    std::erase(strokeSounds, nullptr);
    // Must run while the active slider is still known, as its collider may have to be restored.
    LetGo();
    if (_activeSlider) _activeSlider->slider->SetValue(_activeSlider->slider->min);
    _activeSlider = nullptr;
    _drop = _complete = _moved = false;
    Minigame::OnStart();
}

CircleCollider* MinigameSTRUGGLE::HandleOf(const MinigameElementSlider& slider) {
    return slider.handle ? slider.handle->Get<CircleCollider>() : nullptr;
}

// While it is gripped, the handle is as wide as the whole way, so that the pointer cannot leave it.
void MinigameSTRUGGLE::OnSliderDown(MinigameElementSlider* slider) {
    if (_complete) return;
    // Restores a handle that is still gripped; otherwise its widened radius would be saved below
    // as the original one.
    LetGo();
    _activeSlider = slider;
    _gripped = _isTap = true;
    _dragStart = slider->clickCallback->eventPosition;
    _valueAtDragStart = slider->slider->GetValue();
    if (CircleCollider* const handle = HandleOf(*slider)) {
        _originalColliderRadius = handle->radius;
        handle->radius = targetDistance;
    }
    if (!strokeSounds.empty()) PlayMinigameSound(*strokeSounds[_strokes++ % strokeSounds.size()]);
    onClickEvent.Raise(slider->object);
}

void MinigameSTRUGGLE::OnSliderHold(MinigameElementSlider* slider) {
    if (!_gripped || slider != _activeSlider || _complete) return;
    _drop = false;
    const Vec2 way = slider->clickCallback->eventPosition - _dragStart;
    // Once the pointer has gone too far for a tap, coming back does not make it one again.
    _isTap &= way.Length() < SHORTEST_STROKE;
    const float stroke = Along(slider->slider->direction, way);
    // A stroke longer than the range loses the grip. Later holds return early without clearing
    // `_drop`, so the slider sinks until it is pressed anew.
    if (stroke > dragRange) return LetGo();
    // Measured from the value at the press: with a target distance of 2, a stroke of 1 adds .5.
    // Pulling backwards leads no lower than that value.
    PullTo(_valueAtDragStart + std::max(0.f, stroke / targetDistance));
}

// Who only taps has pulled a little, too.
void MinigameSTRUGGLE::OnSliderUp(MinigameElementSlider* slider) {
    if (_gripped && _isTap && slider == _activeSlider && !_complete)
        PullTo(_valueAtDragStart + tapDistance / targetDistance);
    LetGo();
}

void MinigameSTRUGGLE::PullTo(float value) {
    Slider& slider = *_activeSlider->slider;
    slider.SetValue(value);
    // Raised at most once per start, even if the slider sinks and passes the mark again.
    if (slider.Fraction() > CLEARLY_MOVED && !std::exchange(_moved, true)) onMoved.Raise();
    if (slider.Fraction() < 1) return;
    _complete = true;
    LetGo();
    StartRoutine(FinishAfter(.5f));
}

void MinigameSTRUGGLE::LetGo() {
    // Does nothing without a grip, so repeated calls cannot write an outdated radius to the
    // handle.
    if (!std::exchange(_gripped, false) || !_activeSlider) return;
    if (CircleCollider* const handle = HandleOf(*_activeSlider)) handle->radius = _originalColliderRadius;
}

// `_drop` is cleared by each frame in which the handle is held.
void MinigameSTRUGGLE::OnUpdate(float deltaTime) {
    if (std::exchange(_drop, true) && !_complete && _activeSlider) {
        Slider& slider = *_activeSlider->slider;
        if (slider.GetValue() >= dropPerSecond)
            slider.SetValue(slider.GetValue() - dropPerSecond * dropTimeInterval * STEPS_A_SECOND * deltaTime);
    }
}
