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

// How far the pointer has gone the slider's way.
float Along(SlideDirection direction, Vec2 way) {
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
    table.Field("dropPerSecond", &MinigameSTRUGGLE::dropPerSecond);
    table.Field("dropTimeInterval", &MinigameSTRUGGLE::dropTimeInterval);
    table.Field("targetDistance", &MinigameSTRUGGLE::targetDistance);
    table.Field("dragRange", &MinigameSTRUGGLE::dragRange);
    table.Field("strokeSounds", &MinigameSTRUGGLE::strokeSounds);
}

void MinigameSTRUGGLE::OnStart() {
    std::erase(strokeSounds, nullptr);
    LetGo();
    if (_activeSlider) _activeSlider->slider->SetValue(_activeSlider->slider->min);
    _activeSlider = nullptr;
    _drop = _complete = false;
    Minigame::OnStart();
}

CircleCollider* MinigameSTRUGGLE::HandleOf(const MinigameElementSlider& slider) {
    return slider.handle ? slider.handle->Get<CircleCollider>() : nullptr;
}

// While it is gripped, the handle is as wide as the whole way, so that the pointer cannot leave it.
void MinigameSTRUGGLE::OnSliderDown(MinigameElementSlider* slider) {
    if (_complete) return;
    LetGo();
    _activeSlider = slider;
    _gripped = true;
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
    const float stroke = Along(slider->slider->direction, slider->clickCallback->eventPosition - _dragStart);
    if (stroke > dragRange) return LetGo();
    slider->slider->SetValue(_valueAtDragStart + std::max(0.f, stroke / targetDistance));
    if (slider->slider->Fraction() < 1) return;
    _complete = true;
    LetGo();
    StartRoutine(FinishAfter(.5f));
}

void MinigameSTRUGGLE::OnSliderUp(MinigameElementSlider*) { LetGo(); }

void MinigameSTRUGGLE::LetGo() {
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
