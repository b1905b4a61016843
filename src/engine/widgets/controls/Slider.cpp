#include "engine/widgets/controls/Slider.h"

#include "engine/data/Class.h"
#include "engine/widgets/Image.h"

template class Registered<Slider>;

void Slider::Describe(Class<Slider>& table) {
    table.Base<Control>();
    table.Field("value", &Slider::_value);
    table.Field<&Slider::min>();
    table.Field<&Slider::max>();
    table.Field<&Slider::wholeNumbers>();
    table.Field<&Slider::direction>();
    table.Field<&Slider::bar>();
    table.Field<&Slider::knob>();
    table.Field<&Slider::onChanged>();
    table.Operation("SetValue", &Slider::SetValue);
}

void Slider::SetValue(float value) {
    const float before = _value;
    SetValueSilently(value);
    if (_value != before) onChanged.Raise(_value);
}

void Slider::SetValueSilently(float value) {
    if (wholeNumbers) value = std::round(value);
    _value = value > min ? std::min(value, max) : min;
    PlaceParts();
}

void Slider::OnDragBegin(const PointerEvent& event) {
    const bool onKnob = knob && knob->LocalRect().Contains(event.LocalPressIn(*knob));
    const int axis = AxisOf(direction);
    const Rect track = Track().LocalRect();
    const float atValue = Lerp(track.min[axis], track.max[axis], Along(direction, Fraction()));
    _grip = onKnob ? event.LocalPressIn(Track())[axis] - atValue : 0;
}

void Slider::OnDrag(const PointerEvent& event) {
    if (!IsInteractable()) return;
    const int axis = AxisOf(direction);
    const Rect track = Track().LocalRect();
    SetFraction(Along(direction, InverseLerp(track.min[axis], track.max[axis], event.LocalIn(Track())[axis] - _grip)));
}

void Slider::Refresh(const Surroundings& surroundings) {
    Control::Refresh(surroundings);
    PlaceParts();
}

// Only a knob shows the state, so that a gauge is not greyed for being out of the player's hands.
void Slider::OnCreated() {
    if (!tinted && knob) tinted = knob->FindBelow<Graphic>();
    SetValueSilently(_value);
}

const Object& Slider::Track() const {
    const Object* const part = knob ? knob : bar;
    return part && part->Parent() ? *part->Parent() : *object;
}

void Slider::PlaceParts() {
    const float fraction = Fraction();
    if (knob) knob->SetAnchors(AnchorsAlong(direction, knob->Anchors(), fraction, fraction));
    if (!bar) return;
    if (auto* image = bar->Get<Image>(); image && image->type == ImageType::Filled) {
        image->fillAmount = fraction;
        bar->SetAnchors(AnchorsAlong(direction, bar->Anchors(), 0, 1));
    } else {
        bar->SetAnchors(AnchorsAlong(direction, bar->Anchors(), 0, fraction));
    }
}
