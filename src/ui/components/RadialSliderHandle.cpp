/*
 * Subscribes to the slider on creation and turns its reported value into a rotation.
 */
#include "ui/components/RadialSliderHandle.h"

#include "engine/data/Class.h"
#include "engine/widgets/controls/Slider.h"

template class Registered<RadialSliderHandle>;

void RadialSliderHandle::Describe(Class<RadialSliderHandle>& table) { table.Field<&RadialSliderHandle::slider>(); }

void RadialSliderHandle::Init() { slider->onChanged.Subscribe(this, &RadialSliderHandle::OnSliderUpgrade); }

// Negative angles turn clockwise: a value of 0.25 gives -90 degrees.
void RadialSliderHandle::OnSliderUpgrade(float value) { object->SetRotation(value * -360); }
