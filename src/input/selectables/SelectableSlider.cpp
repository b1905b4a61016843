/*
 * Moves the object's slider one step for each new push along its axis. Pushes across the axis
 * return false.
 */
#include "input/selectables/SelectableSlider.h"

#include "engine/data/Class.h"
#include "engine/widgets/controls/Slider.h"

template class Registered<SelectableSlider>;

void SelectableSlider::Describe(Class<SelectableSlider>& table) {
    table.Base<SelectableObject>();
    table.Field<&SelectableSlider::numberOfSteps>();
}

bool SelectableSlider::CheckIfActive() const { return IsWidgetReady<Slider>(); }

// A held stick is used up without a step, so that it does not leave the slider either.
bool SelectableSlider::TryHandleDirection(AxisDirection direction, AxisDirection previous, ActionButtonEventType) {
    Slider* const slider = object->Get<Slider>();
    if (!slider) return false;
    if (direction == previous) return true;
    const bool upright = AxisOf(slider->direction) == 1;
    const bool raises = direction == (upright ? AxisDirection::N : AxisDirection::E);
    if (!raises && direction != (upright ? AxisDirection::S : AxisDirection::W)) return false;
    // A slider from 0 to 3 with 6 steps moves by .5. One with whole numbers moves by 1 and ignores
    // `numberOfSteps`, which otherwise must not be 0.
    const float step = slider->wholeNumbers ? 1 : (slider->max - slider->min) / static_cast<float>(numberOfSteps);
    // A disabled slider stays put but still uses up the push.
    if (slider->IsInteractable()) slider->SetValue(slider->GetValue() + (raises ? step : -step));
    return true;
}
