/*
 * Ties a slider and its knob to the minigame: the knob's click callback reports press, hold and
 * release, and the slider's change event reports whether the value is at an end or between.
 */
#include "minigames/MinigameElementSlider.h"

#include "engine/data/Class.h"
#include "engine/widgets/controls/Slider.h"
#include "input/ClickCallback.h"
#include "level/Minigame.h"

template class Registered<MinigameElementSlider>;

void MinigameElementSlider::Describe(Class<MinigameElementSlider>& table) {
    table.Field<&MinigameElementSlider::handle>();
}

void MinigameElementSlider::Init() {
    MinigameElement::Init();
    slider = object->Get<Slider>();
    // A handle replaces the callback that the base found on the slider's own object, so presses
    // beside the knob are not reported.
    if (handle) clickCallback = handle->Get<ClickCallback>();
    if (std::exchange(_initialized, true)) return;
    if (slider) slider->onChanged.Subscribe(this, &MinigameElementSlider::OnValueChanged);
    if (!clickCallback) return;
    clickCallback->AddAction(ActionButtonEventType::ButtonDown, this, [this] { minigame->OnSliderDown(this); });
    clickCallback->AddAction(ActionButtonEventType::ButtonHold, this, [this] { minigame->OnSliderHold(this); });
    clickCallback->AddAction(ActionButtonEventType::ButtonUp, this, [this] { minigame->OnSliderUp(this); });
}

void MinigameElementSlider::OnValueChanged(float value) {
    // The maximum is tested first, so a slider whose ends are equal reports only the maximum.
    if (value >= slider->max) {
        minigame->OnSliderMaxValue(this);
    } else if (value > slider->min) {
        minigame->OnSliderValueChanged(this);
    } else {
        minigame->OnSliderMinValue(this);
    }
}
